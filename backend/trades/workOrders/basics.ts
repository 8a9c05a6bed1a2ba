import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { canSignIn, type Person } from '../../people'
import { workshops } from '../../production/machines'
import { materialOf } from '../../warehouse/materials'
import { pricesFor } from '../../workOrders/steps'
import { hoursBetween } from './reportFields'

const reasons = ['划伤', '毛刺', '尺寸超差', '虚焊', '漏喷', '包装破损']
const unitCodes: Record<string, string> = { 件: 'PCS', 千克: 'KG', 箱: 'BOX' }

/** Main unit of a product, and its auxiliary unit, such as boxes. */
export function unitsOf(materialNo: string) {
  const { unitName, auxiliaryUnitName, coefficient } = materialOf(materialNo)!
  return {
    main: { unitName, unitCode: unitCodes[unitName], unitType: '1', coefficient: 1 },
    auxiliary: { unitName: auxiliaryUnitName, unitCode: unitCodes[auxiliaryUnitName], unitType: '2', coefficient },
  }
}

/** Auxiliary units of a product. The coefficient of boxes is fixed, that of weights is not. */
export function basicInfo(itemCode: string) {
  const { unitName, unitCode, coefficient } = unitsOf(itemCode).auxiliary
  return {
    enableFzUnit: materialOf(itemCode)!.category === 'GOODS' ? '1' : '0',
    auxiliaryUnitList: [
      { unitName, unitCode, coefficient, defaultUnit: '1', fixedUnit: '1' },
      { unitName: '千克', unitCode: 'KG', coefficient: 2.5, defaultUnit: '0', fixedUnit: '0' },
    ],
  }
}

/** People who work in a workshop. Users work in every workshop, all other people in one. */
export const workersIn = (people: Person[], workshopCode = '') =>
  people.filter(
    (person, at) => !workshopCode || canSignIn(person) || workshops[at % workshops.length].workshopCode === workshopCode,
  )

/** Choices and default values for reports. */
export const reportBasics: Trade = ({ people, workOrders: { findOrder, stepsOf } }) => ({
  'kzrWmWorkOrderReport/queryUnitsByItemCodes': ({ itemCodes }: { itemCodes: string[] }) =>
    itemCodes.filter(materialOf).flatMap(code => Object.values(unitsOf(code))),
  'kzrWmWorkOrderReport/queryReportingUserList': ({ workShopCode }: { workShopCode?: string }) =>
    workersIn(people, workShopCode).map(({ realName, account }) => ({ realName, account })),
  'kzrWmWorkOrderReport/queryReasonList': () => reasons,
  'kzrWmWorkOrderReport/queryTimeDiff': ({ startTime, endTime }: { startTime: string; endTime: string }) => ({
    diff: hoursBetween(startTime, endTime),
  }),
  /** For reports without an order, `orderCode` is the number of the product. */
  'kzrWmWorkOrderReport/queryWageInfo': (query: { orderCode: string; processCode: string; repWorkAccount: string }) => {
    const steps = findOrder(query.orderCode)?.steps ?? (materialOf(query.orderCode) ? stepsOf(query.orderCode) : [])
    const step = steps.find(({ processCode }) => processCode === query.processCode)
    return step ? pricesFor(step, query.repWorkAccount) : refuse(400, '工序不存在')
  },
})
