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
  pickType: string
  pickNum: Quantity
}

/** What a workshop chooses from when it asks for material. */
export const requestChoices: Trade = factory => {
  const { stock, production } = factory
  const { tasks } = production
  const { itemFields, itemView, lying, needsOf } = requestViews(factory)

  /** For how many products a task still needs each material. */
  const openNeeds = (task: ProductionTask) =>
    needsOf(task).map(need => ({ need, openSets: round(task.needed * (1 - need.commitQty / need.demandQty)) }))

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
          pickNumber: Math.max(0, ...openNeeds(task).map(({ openSets }) => openSets)),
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
      chosen.flatMap(({ taskId, orderCode, pickType, pickNum: wanted }) => {
        const task = tasks.byCode(taskId)
        if (!task) return []
        return openNeeds(task).flatMap(({ need: { materialNo, ...need }, openSets }) => {
          // By order, no task gets more than it needs.
          const pickNum = pickType === 'billPick' ? Math.min(Number(wanted), openSets) : Number(wanted)
          if (pickNum <= 0) return []
          const { facCode, ...item } = itemView(lying(materialNo))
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
    // A batch was packed once, with its number as the label.
    'product/pick/getLabelInfo': ({ code }: { code: string }) => {
      const record = stock.records.find(({ batchNo }) => batchNo === code)
      if (!record) return refuse(400, '标签不存在')
      return { ...itemView([record]), unit: materialOf(record.materialNo)!.unitName, labelQuantity: 10 }
    },
  }
}
