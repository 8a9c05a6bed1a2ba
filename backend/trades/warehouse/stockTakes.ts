import type { StockTakeQuery } from '@/business/warehouse/service'
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import { pageOf, timeText } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { placeCodes, placeFields, type PlaceCodes } from '../../warehouse/places'
import { round, sumOf } from '../../warehouse/quantities'

interface Batch {
  id?: string
  batchNo?: string
  quantity: number
  serialList: string[]
}

interface Line {
  id: string
  itemCode: string
  availableQuantity: number
  checkQuantity?: number | string
  batchNoList?: Batch[]
}

interface Task extends PlaceCodes {
  id: string
  taskNo: string
  inventoryState: string
  documentTime: string
  remark: string
  detailList: Line[]
}

const stateNames: Record<string, string> = { check: '待盘点', counted: '盘点中' }

export const stockTakes: Trade = ({ stock, newId, newNumber }) => {
  /** One line for each material at the place, with what the books say today. */
  function plan(place: Partial<PlaceCodes>, daysAgo: number, remark: string): Task {
    const here = stock.at(place)
    const lines = [...new Set(here.map(({ materialNo }) => materialNo))].map(itemCode => {
      const records = here.filter(({ materialNo }) => materialNo === itemCode)
      const { modelName, modelSpec, hasSerials } = materialOf(itemCode)!
      return {
        id: newId('inventoryDetail'),
        itemCode,
        itemName: modelName,
        itemSpecifiation: modelSpec,
        availableQuantity: sumOf(records, ({ quantity }) => quantity),
        batchNoFlag: !!hasSerials,
        batchNoList: [],
      }
    })
    const documentTime = timeText(daysAgo * 24).slice(0, 10)
    return {
      ...placeCodes(placeFields(place)),
      id: newId('inventoryTask'),
      taskNo: newNumber('PD'),
      inventoryState: 'check',
      documentTime,
      remark,
      detailList: lines,
    }
  }

  const tasks = [
    plan({ factoryCode: 'F1', warehouseCode: 'W101', shelfAreaCode: 'W101-A' }, 0, '月末盘点'),
    plan({ factoryCode: 'F1', warehouseCode: 'W102' }, 1, ''),
    { ...plan({ factoryCode: 'F1', warehouseCode: 'W103' }, 6, ''), inventoryState: 'counted' },
  ]

  const shown = (task: Task) => ({
    ...task,
    ...placeFields(task),
    inventoryStateName: stateNames[task.inventoryState],
    inventoryCategoryName: '明盘',
    materialPropertiesName: '自有',
  })

  /** What was counted lies there from now on: the difference goes to the batch that has most of it. */
  function book(task: Task) {
    for (const { itemCode, checkQuantity } of task.detailList) {
      const records = stock.at(task).filter(({ materialNo }) => materialNo === itemCode)
      const largest = records.sort((one, other) => other.quantity - one.quantity)[0]
      const booked = sumOf(records, ({ quantity }) => quantity)
      if (largest) largest.quantity = round(Math.max(0, largest.quantity + Number(checkQuantity || 0) - booked))
    }
  }

  return {
    'inventoryTask/queryInventoryToList': ({ keyWord, statusList, startBillDate, endBillDate, ...page }: StockTakeQuery) => {
      const found = tasks.filter(
        ({ taskNo, inventoryState, documentTime }) =>
          taskNo.includes(keyWord) &&
          statusList.includes(inventoryState) &&
          (!startBillDate || (documentTime >= startBillDate && documentTime <= endBillDate)),
      )
      return pageOf(found.map(shown), page)
    },
    'inventoryTask/queryInventoryById': ({ id }: { id: string }) => {
      const task = tasks.find(entry => entry.id === id)
      return task && shown(task)
    },
    'inventoryTask/updateInventoryTask': (sent: Task) => {
      const task = tasks.find(({ id }) => id === sent.id)
      if (!task || task.inventoryState === 'counted') return refuse(400, '盘点任务不存在或已提交')
      const { inventoryState, detailList } = sent
      Object.assign(task, { inventoryState, detailList })
      task.detailList.forEach(line => line.batchNoList?.forEach(batch => (batch.id ||= newId('inventoryBatch'))))
      if (inventoryState === 'counted') book(task)
    },
    'inventoryTask/deleteInventoryTaskDetailById': ({ id }: { id: string }) => {
      const task = tasks.find(({ detailList }) => detailList.some(line => line.id === id))
      if (!task) return refuse(404, '盘点明细不存在')
      task.detailList = task.detailList.filter(line => line.id !== id)
    },
    'inventoryTask/deleteBatchNoById': ({ id }: { id: string }) => {
      const line = tasks
        .flatMap(({ detailList }) => detailList)
        .find(({ batchNoList }) => batchNoList?.some(batch => batch.id === id))
      if (!line) return refuse(404, '批次不存在')
      line.batchNoList = line.batchNoList!.filter(batch => batch.id !== id)
    },
  }
}
