/** A shelf inside a warehouse, as far as it is known. */
export type ShelfFields = Partial<Record<'shelfAreaCode' | 'shelfAreaName' | 'shelfCode' | 'shelfName', string | null>>

export const shelfOf = ({ shelfAreaCode, shelfAreaName, shelfCode, shelfName }: ShelfFields) => ({
  shelfAreaCode: shelfAreaCode ?? '',
  shelfAreaName: shelfAreaName ?? '',
  shelfCode: shelfCode ?? '',
  shelfName: shelfName ?? '',
})

export const shelfText = ({ shelfAreaName, shelfName }: ShelfFields) => `${shelfAreaName || '--'}/${shelfName || '--'}`
