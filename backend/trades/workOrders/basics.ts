import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { canSignIn, type Person } from '../../people'
import { workshops } from '../../production/machines'
import { materialOf } from '../../warehouse/materials'
import { pricesFor } from '../../workOrders/steps'
import { hoursBetween } from './sent'

const reasons = ['划伤', '毛刺', '尺寸超差', '虚焊', '漏喷', '包装破损']
const unitCodes: Record<string, string> = { 件: 'PCS', 千克: 'KG', 箱: 'BOX' }

/** The unit of a product and the one in which it is also counted, such as boxes. */
export function unitsOf(materialNo: string) {
  const { unitName, auxiliaryUnitName, coefficient } = materialOf(materialNo)!
  return {
    main: { unitName, unitCode: unitCodes[unitName], unitType: '1', coefficient: 1 },
    auxiliary: { unitName: auxiliaryUnitName, unitCode: unitCodes[auxiliaryUnitName], unitType: '2', coefficient },
  }
}

/** How much of a product is in another unit: boxes always hold the same, weights differ. */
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

/** Whoever can sign in works everywhere, each of the others in one workshop. */
export const workersIn = (people: Person[], workshopCode = '') =>
  people.filter(
    (person, at) => !workshopCode || canSignIn(person) || workshops[at % workshops.length].workshopCode === workshopCode,
  )

/** What reports are filled in with. */
export const reportBasics: Trade = ({ people, workOrders: { find, stepsOf } }) => ({
  'kzrWmWorkOrderReport/queryUnitsByItemCodes': ({ itemCodes }: { itemCodes: string[] }) =>
    itemCodes.filter(materialOf).flatMap(code => Object.values(unitsOf(code))),
  'kzrWmWorkOrderReport/queryReportingUserList': ({ workShopCode }: { workShopCode?: string }) =>
    workersIn(people, workShopCode).map(({ realName, account }) => ({ realName, account })),
  'kzrWmWorkOrderReport/queryReasonList': () => reasons,
  'kzrWmWorkOrderReport/queryTimeDiff': ({ startTime, endTime }: { startTime: string; endTime: string }) => ({
    diff: hoursBetween(startTime, endTime),
  }),
  /** Whoever reports without an order names the product in its place. */
  'kzrWmWorkOrderReport/queryWageInfo': (asked: { orderCode: string; processCode: string; repWorkAccount: string }) => {
    const steps = find(asked.orderCode)?.steps ?? (materialOf(asked.orderCode) ? stepsOf(asked.orderCode) : [])
    const step = steps.find(({ processCode }) => processCode === asked.processCode)
    return step ? pricesFor(step, asked.repWorkAccount) : refuse(400, '工序不存在')
  },
})
