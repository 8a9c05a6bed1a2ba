import type { Id, WorkshopLines } from '../records'

/** A workshop or one of its lines. */
export interface Unit {
  /** Ids do not tell units apart: that of a workshop is its factory's, and a line may have the same. */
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
