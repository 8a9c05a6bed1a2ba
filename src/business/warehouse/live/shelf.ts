/** Shelf area and shelf inside a warehouse. Fields may be missing. */
export type ShelfFields = Partial<Record<'shelfAreaCode' | 'shelfAreaName' | 'shelfCode' | 'shelfName', string | null>>

export const shelfOf = ({ shelfAreaCode, shelfAreaName, shelfCode, shelfName }: ShelfFields) => ({
  shelfAreaCode: shelfAreaCode ?? '',
  shelfAreaName: shelfAreaName ?? '',
  shelfCode: shelfCode ?? '',
  shelfName: shelfName ?? '',
})

/** Whether a record contains a shelf area or a shelf. Names without codes do not count, since they are not sent. */
export const hasShelf = (record?: ShelfFields | null): record is ShelfFields => !!(record?.shelfAreaCode || record?.shelfCode)

/** Shelf area and shelf for display. Codes replace missing names. */
export const shelfText = ({ shelfAreaName, shelfAreaCode, shelfName, shelfCode }: ShelfFields) =>
  `${shelfAreaName || shelfAreaCode || '--'}/${shelfName || shelfCode || '--'}`
