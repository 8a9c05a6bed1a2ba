import { options } from '../../places'
import type { LiveService, LiveType, NamedCode } from '../service'
import type { ListFilter } from './edition'

export const filter = (
  key: string,
  label: string,
  list: (service: LiveService) => Promise<{ data: NamedCode[] | null }>,
): ListFilter => ({
  key,
  label,
  options: async service => options((await list(service)).data, 'code', 'name'),
})

export const workshop = filter('workshopCode', '车间', service => service.getWorkShops({}))
export const sourceOf = (type: LiveType) => filter('sourceType', '来源类型', service => service.querySourceTypeList({ type }))

/**
 * Filters for a factory and its warehouses. `factory` and `warehouse`: names of the request fields. `side`: prefix of the labels,
 * in lists with two warehouses.
 */
export const warehouseFilters = (side: string, factory: string, warehouse: string): ListFilter[] => [
  { key: factory, label: `${side}厂别`, options: ({ places }) => places.factories() },
  {
    key: warehouse,
    label: `${side}仓库`,
    below: factory,
    needsAbove: true,
    options: async ({ inventory }, query) =>
      options((await inventory.getFacStorModelList({ facCode: String(query[factory]) })).data?.sgList, 'sgCode', 'sgName'),
  },
]
