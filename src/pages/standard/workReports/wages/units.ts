import type { Id, WorkshopLines } from '../records'

/** A workshop or one of its lines. */
export interface Unit {
  /** Unique key. The `id` is not unique: a workshop has the id of its factory, and a line may have the same one. */
  key: string
  id: Id
  name: string
  child?: Unit[]
}

export const unitsOf = (workshops: WorkshopLines[]): Unit[] =>
  workshops.map(({ factoryId, workshopCode, workshopDesc, lineList }) => ({
    key: `workshop ${workshopCode}`,
    id: factoryId,
    name: workshopDesc || workshopCode,
    child: (lineList ?? []).map(({ primaryCode, plCode, plDesc }) => ({
      key: `line ${primaryCode}`,
      id: primaryCode,
      name: plDesc || plCode,
    })),
  }))
