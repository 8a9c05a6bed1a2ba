import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { ProductionTask } from '../../production/tasks'
import { pageOf } from '../../records'
import { materialOf, materials } from '../../warehouse/materials'
import { round, type Quantity } from '../../warehouse/quantities'
import { suppliers } from '../../warehouse/suppliers'
import { fitsMaterial, type MaterialQuestion } from '../warehouse/materials'
import { requestViews } from './requestViews'

interface Page {
  pageNo: number
  pageSize: number
  keyWord?: string
}
interface TaskChosen {
  taskId: string
  orderCode: string
  pickNum: Quantity
}

/** How much of a material gets lost on the way, in percent. */
const losses: Record<string, number> = { 'M-2001': 5 }

/** What a workshop chooses from when it asks for material. */
export const requestChoices: Trade = factory => {
  const { stock, production } = factory
  const { requests, tasks } = production
  const { itemFields, itemView, lying, needsOf } = requestViews(factory)

  /** For how many products a task still has to get material. */
  function openSets(task: ProductionTask) {
    const covered = needsOf(task).map(
      ({ materialNo, needed }) => requests.issuedFor(task.code, materialNo) / (needed / task.needed),
    )
    return round(Math.max(0, task.needed - Math.min(...covered)))
  }

  return {
    'product/pick/getTaskPage': ({ keyWord = '', ...asked }: Page & { workshopCode?: string }) => {
      const found = tasks.all.filter(
        ({ code, status, workshopCode }) =>
          code.includes(keyWord) && status !== '3' && (!asked.workshopCode || asked.workshopCode === workshopCode),
      )
      const rows = found.map(task => {
        const { order, process, code, needed, status } = task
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
          productionNumber: needed,
          pickNumber: openSets(task),
        }
      })
      return pageOf(rows, asked)
    },
    'product/pick/getMaterialList': ({ vendorCode, ...asked }: Page & MaterialQuestion & { vendorCode?: string }) => {
      const found = materials.filter(
        (material, at) =>
          fitsMaterial(asked, material) && (!vendorCode || suppliers[at % suppliers.length].supplyCode === vendorCode),
      )
      return pageOf(
        found.map(({ materialNo }) => itemView(lying(materialNo))),
        asked,
      )
    },
    'product/pick/getBatchRouteOpMaterial': (chosen: TaskChosen[]) =>
      chosen.flatMap(({ taskId, orderCode, pickNum }) => {
        const task = tasks.byCode(taskId)
        if (!task) return []
        return needsOf(task).map(({ materialNo, needed }) => {
          const { facCode, ...item } = itemView(lying(materialNo))
          const unitUsage = round(needed / task.needed)
          return {
            ...item,
            id: undefined,
            factoryCode: facCode,
            taskId,
            orderCode,
            unitUsage,
            pickNum,
            lossRate: losses[materialNo] ?? null,
            applyPickQty: round(unitUsage * Number(pickNum)),
            demandQty: needed,
            commitQty: requests.issuedFor(taskId, materialNo),
          }
        })
      }),
    // A batch was packed once, with its number as the label.
    'product/pick/getLabelInfo': ({ code }: { code: string }) => {
      const record = stock.records.find(({ batchNo }) => batchNo === code)
      if (!record) return refuse(400, '标签不存在')
      return { ...itemView([record]), unit: materialOf(record.materialNo)!.unitName, labelQuantity: 10 }
    },
  }
}
