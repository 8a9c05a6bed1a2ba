/*
 * Accepts reports of work for which no order exists, by creating the order and its tasks at the
 * moment of the report. The first three routes only read: they offer products, routes and units to
 * choose from. `insertNoSourceOrder` then checks the choice, adds finished tasks for the steps and
 * reports the quantity on the last one.
 */
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { workshops } from '../../production/machines'
import { processes } from '../../production/processes'
import { pageOf } from '../../records'
import { itemUnits, materialOf, materials } from '../../warehouse/materials'

interface UnplannedReport {
  productCode: string
  productionNumber: number
  secondQuantity?: number
  workShopCode: string
  repWorkName: string
  /**
   * The sequence matters: the tasks are created in this order, and the last one receives the
   * report.
   */
  workOrderProcessDomains: { processCode: string }[]
}

/** Workshop that makes a product, by product category. Users of vantrel have no access to the workshop that makes all others. */
const makers: Record<string, string> = { GOODS: 'C01', PART: 'C02' }
/**
 * A category without an entry in `makers` matches no workshop and gets the fallback, which is
 * built here and not taken from `workshops`.
 */
const workshopOf = (category: string) =>
  workshops.find(({ workshopCode }) => workshopCode === makers[category]) ?? { workshopCode: 'C09', workshopName: '外协车间' }

/**
 * Every product is offered the same two routes. Their codes come from the product code and the
 * position, so the default route of product X is "GY-X-1".
 */
const routes = [
  { name: '标准工艺', defaultRoute: 'Y' },
  { name: '返工工艺', defaultRoute: 'N' },
]

/** Reports of vantrel for products that were not planned. */
export const unplannedReports: Trade = ({ production: { tasks, reports }, newNumber }) => ({
  'ime/web/kzrMeWorkOrderProduction/getItemInfo': ({
    keyword = '',
    ...query
  }: {
    keyword?: string
    pageNo: number
    pageSize: number
  }) => {
    // Finds the keyword in the number, name or specification, with regard to case. Without a
    // keyword all materials match.
    const matchingMaterials = materials.filter(({ materialNo, modelName, modelSpec }) =>
      [materialNo, modelName, modelSpec].some(text => text.includes(keyword)),
    )
    // The page is cut before the rows are built, so only its materials are mapped. The remaining
    // page fields go back unchanged.
    const { list, ...page } = pageOf(matchingMaterials, query)
    const rows = list.map(({ materialNo, modelName, modelSpec, category }) => ({
      id: `item-${materialNo}`,
      itemCode: materialNo,
      itemName: modelName,
      itemSpec: modelSpec,
      itemType: category,
      ...workshopOf(category),
    }))
    return { ...page, list: rows }
  },
  'ime/web/kzrMeWorkOrderOperateRecord/getProductLineInfo': ({ productCode }: { productCode: string }) => ({
    list: routes.map(({ name, defaultRoute }, at) => ({
      primaryCode: `route-${productCode}-${at + 1}`,
      routeCode: `GY-${productCode}-${at + 1}`,
      routeName: name,
      defaultRoute,
    })),
  }),
  'ime/web/kzrMeWorkOrderOperateRecord/queryListItem': ({ itemCode }: { itemCode: string }) => {
    const material = materialOf(itemCode)
    // An unknown item gives an empty list and not a refusal.
    return { list: material ? [{ ...itemUnits(material), fixedUnit: material.fixedUnit }] : [] }
  },
  'ime/web/kzrMeWorkOrderOperateRecord/insertNoSourceOrder': (body: UnplannedReport, { user }) => {
    const { productCode, productionNumber, secondQuantity, workShopCode } = body
    // Unknown process codes are dropped: three codes with one unknown give two steps. Only a
    // report without any known step is refused.
    const steps = body.workOrderProcessDomains.flatMap(
      ({ processCode }) => processes.find(process => process.processCode === processCode) ?? [],
    )
    // Written as a negated comparison so that a missing or non-numeric quantity is refused too.
    // All checks come before `newNumber`, so a refused report uses up no number.
    if (!materialOf(productCode) || !steps.length || !(productionNumber > 0)) return refuse(400, '报工信息不完整')
    if (!workshops.some(({ workshopCode }) => workshopCode === workShopCode)) return refuse(400, '无此车间权限')
    const order = { orderCode: newNumber('WR'), materialNo: productCode, status: '1', steps: steps.length }
    // Each step gets the full quantity: 100 pieces over three steps make three tasks of 100 each.
    const finishedTasks = tasks.addFinished(
      order,
      steps.map(process => ({ process, neededQuantity: productionNumber, workshopCode: workShopCode })),
    )
    // The body is spread first, so the values set here win over fields of the same name in the
    // request.
    const line = { ...body, itemType: '良品', mainQuantity: productionNumber, secondQuantity, pushWarehouseCode: 'W102' }
    reports.report(user, finishedTasks[finishedTasks.length - 1], [line], false)
  },
})
