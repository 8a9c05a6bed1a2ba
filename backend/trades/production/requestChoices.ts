/*
 * Answers the look-ups behind a material request: a page of open tasks, a page of materials, the
 * material lines for the chosen tasks, and the data of a batch label. Task figures start from
 * `needsOf` in the request views, which `openNeeds` turns into a number of products still to be
 * supplied. That number is shown in the task list and caps the lines when picking by order. The
 * handlers only read stock and tasks.
 */
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { ProductionTask } from '../../production/tasks'
import { pageOf } from '../../records'
import { materialOf, materials } from '../../warehouse/materials'
import { round, type Quantity } from '../../warehouse/quantities'
import { suppliers } from '../../warehouse/suppliers'
import { fitsMaterial, type MaterialQuery } from '../warehouse/materials'
import { requestViews } from './requestViews'

interface Page {
  pageNo: number
  pageSize: number
  keyWord?: string
}
interface SelectedTask {
  taskId: string
  orderCode: string
  pickType: string
  pickNum: Quantity
}

/** Tasks and materials that a workshop can choose for a material request. */
export const requestChoices: Trade = factory => {
  const { stock, production } = factory
  const { tasks } = production
  const { itemFields, itemView, stockRecordsOf, needsOf } = requestViews(factory)

  /** Number of products for which a task still needs each material. */
  const openNeeds = (task: ProductionTask) =>
    needsOf(task).map(need => ({ need, openSets: round(task.neededQuantity * (1 - need.commitQty / need.demandQty)) }))

  return {
    'product/pick/getTaskPage': ({ keyWord = '', ...query }: Page & { workshopCode?: string }) => {
      // Tasks with status '3' cannot be chosen. An empty keyword matches any code, and a missing
      // workshop code matches any workshop.
      const matchingTasks = tasks.all.filter(
        ({ code, status, workshopCode }) =>
          code.includes(keyWord) && status !== '3' && (!query.workshopCode || query.workshopCode === workshopCode),
      )
      // `pickNumber` follows the material that lags furthest behind. If a task for 100 products
      // has requested 105 of 210 of one material and everything of another, the open sets are 50
      // and 0, so 50 is shown. The leading 0 covers a task without needs and one that has
      // requested too much.
      const rows = matchingTasks.map(task => {
        const { order, process, code, neededQuantity, status } = task
        const { itemCode, itemName, itemDesc, unitName } = itemFields(order.materialNo)
        return {
          itemCode,
          itemName,
          itemDesc,
          unitName,
          status: status === '0' ? 'CONFIRMING' : 'CONFIRMED',
          productCode: itemCode,
          productLineCode: `GY-${order.materialNo}`,
          processCode: process.processCode,
          processName: process.processName,
          orderCode: order.orderCode,
          productionOrderCode: code,
          salesOrder: `XS${order.orderCode.slice(2)}`,
          mrpOrder: `MRP${order.orderCode.slice(2)}`,
          productionNumber: neededQuantity,
          pickNumber: Math.max(0, ...openNeeds(task).map(({ openSets }) => openSets)),
        }
      })
      return pageOf(rows, query)
    },
    'product/pick/getMaterialList': ({ vendorCode, ...query }: Page & MaterialQuery & { vendorCode?: string }) => {
      // `at` is the position in the full material list, which ties a material to a supplier in
      // rotation. With three suppliers, positions 0, 3 and 6 would belong to the first. Filtering
      // the list beforehand would shift these assignments.
      const matchingMaterials = materials.filter(
        (material, at) =>
          fitsMaterial(query, material) && (!vendorCode || suppliers[at % suppliers.length].supplyCode === vendorCode),
      )
      return pageOf(
        matchingMaterials.map(({ materialNo }) => itemView(stockRecordsOf(materialNo))),
        query,
      )
    },
    'product/pick/getBatchRouteOpMaterial': (selectedTasks: SelectedTask[]) =>
      selectedTasks.flatMap(({ taskId, orderCode, pickType, pickNum: requestedNumber }) => {
        const task = tasks.byCode(taskId)
        // An unknown task adds no lines, and the other selected tasks are still handled.
        if (!task) return []
        return openNeeds(task).flatMap(({ need: { materialNo, ...need }, openSets }) => {
          // Picking by order is limited to the open need of the task.
          const pickNum = pickType === 'billPick' ? Math.min(Number(requestedNumber), openSets) : Number(requestedNumber)
          // Materials with nothing left to pick are dropped from the answer.
          if (pickNum <= 0) return []
          const { facCode, ...item } = itemView(stockRecordsOf(materialNo))
          // `id` is cleared because `itemView` sets the key of a stock record, which does not
          // identify a request line. `applyPickQty` is usage per product times products: 2 per
          // product for 30 products gives 60, without the loss.
          return {
            ...item,
            id: undefined,
            factoryCode: facCode,
            taskId,
            orderCode,
            ...need,
            pickNum,
            applyPickQty: round(need.unitUsage * pickNum),
          }
        })
      }),
    // Each batch has one label, with the batch number.
    'product/pick/getLabelInfo': ({ code }: { code: string }) => {
      // Passing just this record to `itemView` limits the stock figures to the batch.
      const record = stock.records.find(({ batchNo }) => batchNo === code)
      if (!record) return refuse(400, '标签不存在')
      return { ...itemView([record]), unit: materialOf(record.materialNo)!.unitName, labelQuantity: 10 }
    },
  }
}
