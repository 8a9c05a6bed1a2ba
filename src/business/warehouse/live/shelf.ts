/** A shelf inside a warehouse, as far as it is known. */
export type ShelfFields = Partial<Record<'shelfAreaCode' | 'shelfAreaName' | 'shelfCode' | 'shelfName', string | null>>

export const shelfOf = ({ shelfAreaCode, shelfAreaName, shelfCode, shelfName }: ShelfFields) => ({
  shelfAreaCode: shelfAreaCode ?? '',
  shelfAreaName: shelfAreaName ?? '',
  shelfCode: shelfCode ?? '',
  shelfName: shelfName ?? '',
})

/** Whether a record says where in the warehouse something lies. Names alone do not: they are not sent. */
export const hasShelf = (at?: ShelfFields | null): at is ShelfFields => !!(at?.shelfAreaCode || at?.shelfCode)

/** Some records know a shelf by its codes alone. */
export const shelfText = ({ shelfAreaName, shelfAreaCode, shelfName, shelfCode }: ShelfFields) =>
  `${shelfAreaName || shelfAreaCode || '--'}/${shelfName || shelfCode || '--'}`
