/*
 * Remembers the warehouse where each user works and supplies fixed choices for filters. The places
 * are kept in a map that is created with the trade, while the choices come from constants and the
 * list of factories.
 */
import type { Trade } from '../../factory'
import { factories } from '../../warehouse/places'

interface WorkPlace {
  factoryCode: string
  factoryName: string
  warehouseCode: string
  warehouseName: string
}

/**
 * Turns a code-to-name table into a list in the order in which the entries are written.
 */
const codesWithNames = (entries: Record<string, string>) => Object.entries(entries).map(([code, name]) => ({ code, name }))

/** Warehouse where each user works, and filter options for the document lists. */
export const workPlaces: Trade = () => {
  // Keyed by user id. Saving again replaces the whole place, and a user without an entry gets
  // undefined.
  const places = new Map<string, WorkPlace>()
  return {
    'basic/getUserWarehouse': ({ userId }: { userId: string }) => places.get(userId),
    'basic/saveUserWarehouse': ({ userId, ...place }: WorkPlace & { userId: string }) => void places.set(userId, place),
    'inventoryTask/queryWarehouseListByType': ({ facCode }: { facCode: string }) =>
      factories
        .filter(({ code }) => code === facCode)
        .flatMap(({ below }) => below)
        .filter(({ name }) => name === '外协仓')
        .map(({ code, name }) => ({ sgCode: code, sgName: name })),

    'basic/queryDepartmentList': () => codesWithNames({ D01: '仓储部', D02: '生产部', D03: '质量部' }),
    'basic/getWorkShops': () => codesWithNames({ C01: '装配车间', C02: '机加工车间' }),
    'basic/querySourceTypeList': () => codesWithNames({ PURCHASE: '采购订单', OUTSOURCE: '委外订单' }),
    'stock-out/query-pro-pick-type': () => codesWithNames({ PLAN: '计划领料', OVER: '超额领料' }),
  }
}
