import type { Id, SpotCheck, SpotCheckItem } from '../records'
import type { MouldService } from '../service'

export interface CheckWithItems {
  /** Empty if the check no longer exists. */
  check: Partial<SpotCheck>
  items: SpotCheckItem[]
}

/** Loads a spot check together with its items. */
export async function findCheck(service: MouldService, id: Id): Promise<CheckWithItems> {
  const [{ list }, { data }] = await Promise.all([
    service.getChecks({ id, pageNo: 1, pageSize: 5 }),
    service.getCheckItems({ headId: id }),
  ])
  const check = list?.[0]
  return { check: check ? { ...check, id: check.id || id } : {}, items: data ?? [] }
}
