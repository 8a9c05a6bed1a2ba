import type { Id, SpotCheck, SpotCheckItem } from '../records'
import type { MouldService } from '../service'

export interface FoundCheck {
  /** Without an id there is no such check any more. */
  check: Partial<SpotCheck>
  items: SpotCheckItem[]
}

/** A spot check with its items. */
export async function findCheck(service: MouldService, id: Id): Promise<FoundCheck> {
  const [{ list }, { data }] = await Promise.all([
    service.getChecks({ id, pageNo: 1, pageSize: 5 }),
    service.getCheckItems({ headId: id }),
  ])
  const check = list?.[0]
  return { check: check ? { ...check, id: check.id || id } : {}, items: data ?? [] }
}
