import { done, refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import type { ProductionTask } from '../../production/tasks'
import { materialOf } from '../../warehouse/materials'
import { placeFields } from '../../warehouse/places'
import { round, sumOf } from '../../warehouse/quantities'
import { auxiliary } from '../../warehouse/stock'
import { answersOfTask, unknownTask, type OfTask } from './tasks'

interface Scanned {
  /** What a label says: the number of a batch, or a record that holds it. */
  qrCode: string
  code: string
}
interface Fed extends OfTask {
  productBatchNo: string
  inputType: string
  feedingQuantity: number
  auxiliaryQuantity?: number
}
interface Returned {
  id: string
  productionTaskNo: string
  requestedReceiptCount: number
}
interface Bound extends OfTask {
  itemCode?: string
}

const numberOn = (label: string) => (label.startsWith('{') ? (JSON.parse(label) as { batchNo?: string }).batchNo : label) ?? ''

/** How a task gets its material. */
export const feedingOfTasks: Trade = ({ production, stock, keyOf }) => {
  const { tasks, feeding, machines } = production
  const ofTask = answersOfTask({ production })

  function find({ qrCode, code }: Scanned) {
    const task = tasks.byCode(code)
    const [record, ...others] = feeding.find(numberOn(qrCode))
    if (!task || !record) return undefined
    const material = materialOf(record.materialNo)!
    const batchCount = sumOf([record, ...others], stock.available)
    const { warehouseCode, warehouseName } = placeFields(record)
    return { task, material, batchCount, batchNo: record.batchNo, warehouseCode, warehouseName }
  }
  type Found = NonNullable<ReturnType<typeof find>>
  const shared = ({ batchCount, batchNo, warehouseCode, warehouseName, material }: Found) => ({
    batchCount,
    batchNo,
    coefficient: material.coefficient,
    receiptWarehouse: warehouseCode,
    receiptWarehouseName: warehouseName,
    proBatchNo: '',
    type: '1',
  })
  const itemView = (found: Found) => ({
    ...shared(found),
    itemCode: found.material.materialNo,
    itemName: found.material.modelName,
    itemSpec: found.material.modelSpec,
    unit: found.material.unitName,
    subUnit: found.material.auxiliaryUnitName,
  })
  const materialView = (found: Found) => {
    const { materialNo, modelName, modelSpec, unitName, auxiliaryUnitName } = found.material
    const whole = auxiliary(found.material, found.batchCount)
    return {
      ...shared(found),
      materialNo,
      modelName,
      itemSpec: modelSpec,
      productSpec: modelSpec,
      unitName,
      auxiliaryUnitName,
      factoryCode: 'F1',
      ingredientsBatch: 'PF-1',
      orderLine: '10',
      availableQuantity: found.batchCount,
      auxiliaryQuantity: whole,
      auxiliaryStockQuantity: whole,
    }
  }
  /** How much of a material goes into one piece. */
  const eachOf = (task: ProductionTask, materialNo: string) => {
    const line = feeding.linesOf(task, 'bomInputMaterial').find(each => each.materialNo === materialNo)
    return line ? round(line.needed / task.needed) : 0
  }

  const feed = ofTask((task, { productBatchNo, inputType, feedingQuantity, auxiliaryQuantity }: Fed) => {
    const isFed = feedingQuantity > 0 && feeding.feed(task, inputType, productBatchNo, feedingQuantity, auxiliaryQuantity)
    return isFed ? null : refuse(400, `批次${productBatchNo}库存不足`)
  })
  function giveBack({ productionTaskNo, id, requestedReceiptCount }: Returned) {
    const task = tasks.byCode(productionTaskNo)
    if (!task) return unknownTask
    return feeding.giveBack(task, id, requestedReceiptCount) ? null : refuse(400, '退料数量不能大于投料数量')
  }
  const bind = (msg: string) =>
    ofTask((task, { itemCode }: Bound) => {
      task.machine = machines.find(({ deviceCode }) => deviceCode === itemCode)
      return itemCode && !task.machine ? refuse(400, '设备不存在') : done(msg)
    })
  const machineOf = ({ productionOrderCode = '' }: OfTask) => {
    const { deviceCode = '', deviceName = '' } = tasks.byCode(productionOrderCode)?.machine ?? {}
    return { productionEquip: deviceCode, productionEquipName: deviceName }
  }

  return {
    'me/kzrMeInputMaterial/scan': (asked: Scanned) => {
      const found = find(asked)
      return found ? itemView(found) : refuse(400, '')
    },
    'me/kzrMeInputMaterial/scanPost': (asked: Scanned) => {
      const found = find(asked)
      if (!found) return []
      const { materialNo } = found.material
      return [
        {
          ...itemView(found),
          itemId: keyOf('item', materialNo),
          lineIsImType: '1',
          bomBasicQuality: eachOf(found.task, materialNo),
        },
      ]
    },
    'me/kzrMeInputMaterial/scanIm': (asked: Scanned) => {
      const found = find(asked)
      return found ? materialView(found) : refuse(400, '')
    },
    'me/kzrMeInputMaterial/confirmAl': feed,
    'me/kzrMeInputMaterial/confirmIm': feed,
    'me/kzrMeInputMaterial/feedingMaterial': feed,
    /** All of them, or none. */
    'me/kzrMeInputMaterial/confirmImList': (all: Fed[], call: UserCall) => {
      for (const { productBatchNo } of all) {
        const wanted = sumOf(
          all.filter(fed => fed.productBatchNo === productBatchNo),
          ({ feedingQuantity }) => feedingQuantity,
        )
        if (wanted > sumOf(feeding.find(productBatchNo), stock.available)) return refuse(400, `批次${productBatchNo}库存不足`)
      }
      return all.map(fed => feed(fed, call)).find(Boolean)
    },
    'me/kzrMeInputMaterial/returnAl': giveBack,
    'me/kzrMeInputMaterial/returnIm': giveBack,
    'me/kzrMeInputMaterial/queryDeviceInfo': machineOf,
    // The device that is bound to a task.
    'me/kzrMeInputMaterial/showScan': machineOf,
    'me/kzrMeInputMaterial/getResult': bind('绑定成功'),
    'me/kzrMeInputMaterial/deleteScan': bind('解绑成功'),
  }
}
