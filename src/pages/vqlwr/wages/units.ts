import type { Id, WorkshopLines } from '../records'

/** A workshop or one of its lines. */
export interface Unit {
  /** Workshops and lines have ids of their own, so one of each may have the same. */
  key: string
  id: Id
  name: string
  child?: Unit[]
}

export const unitsOf = (workshops: WorkshopLines[]): Unit[] =>
  workshops.map(({ factoryId, workshopCode, workshopDesc, lineList }) => ({
    key: `workshop ${factoryId}`,
    id: factoryId,
    name: workshopDesc || workshopCode,
    child: (lineList ?? []).map(({ primaryCode, plCode, plDesc }) => ({
      key: `line ${primaryCode}`,
      id: primaryCode,
      name: plDesc || plCode,
    })),
  }))
