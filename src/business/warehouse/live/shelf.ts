/** A shelf inside a warehouse, as far as it is known. */
export type ShelfFields = Partial<Record<'shelfAreaCode' | 'shelfAreaName' | 'shelfCode' | 'shelfName', string | null>>

export const shelfOf = ({ shelfAreaCode, shelfAreaName, shelfCode, shelfName }: ShelfFields) => ({
  shelfAreaCode: shelfAreaCode ?? '',
  shelfAreaName: shelfAreaName ?? '',
  shelfCode: shelfCode ?? '',
  shelfName: shelfName ?? '',
})

/** Some records know a shelf by its codes alone. */
export const shelfText = ({ shelfAreaName, shelfAreaCode, shelfName, shelfCode }: ShelfFields) =>
  `${shelfAreaName || shelfAreaCode || '--'}/${shelfName || shelfCode || '--'}`
