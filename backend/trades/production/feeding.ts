/*
 * Resolves a scanned label to a stock batch and its material, feeds such batches to a task, takes
 * them back, and assigns a machine to a task. The scan services share findScannedMaterial and
 * differ in the view they build from its result and in their answer when nothing is found. Feeding
 * and returning go through production.feeding, whose falsy result becomes a refusal with code 400,
 * while null stands for success. The machine is stored on the task itself, where machineOf reads
 * it again.
 */
import { succeed, refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import type { ProductionTask } from '../../production/tasks'
import { materialOf } from '../../warehouse/materials'
import { placeFields } from '../../warehouse/places'
import { round, sumOf } from '../../warehouse/quantities'
import { auxiliary } from '../../warehouse/stock'
import { taskHandler, unknownTask, type TaskReference } from './tasks'

interface ScanQuery {
  /** Text of a label: a batch number, or a JSON record that contains it. */
  qrCode: string
  code: string
}
interface FeedBody extends TaskReference {
  productBatchNo: string
  inputType: string
  feedingQuantity: number
  auxiliaryQuantity?: number
}
interface ReturnBody {
  id: string
  productionTaskNo: string
  requestedReceiptCount: number
}
interface BindBody extends TaskReference {
  itemCode?: string
}

/**
 * A plain label is the batch number itself, so "B7" stays "B7", and a label {"batchNo":"B7"} gives
 * "B7" too. A record without batchNo gives an empty string, so callers get a string in both cases.
 */
const numberOn = (label: string) => (label.startsWith('{') ? (JSON.parse(label) as { batchNo?: string }).batchNo : label) ?? ''

/** Feeds material to production tasks, and returns it. */
export const feedingOfTasks: Trade = ({ production, stock, keyOf }) => {
  const { tasks, feeding, machines } = production
  const withTask = taskHandler({ production })

  function findScannedMaterial({ qrCode, code }: ScanQuery) {
    const task = tasks.byCode(code)
    // The first record stands for the whole batch: it supplies the material, the batch number and
    // the place. The others only add to the quantity.
    const [record, ...others] = feeding.findRecords(numberOn(qrCode))
    // An unknown task and an unknown batch both end in undefined, which the scan services must
    // handle before they build a view.
    if (!task || !record) return undefined
    const material = materialOf(record.materialNo)!
    // A batch can have several records: 30 available in one and 20 in another give 50, although
    // the warehouse fields describe just the first.
    const batchCount = sumOf([record, ...others], stock.available)
    const { warehouseCode, warehouseName } = placeFields(record)
    return { task, material, batchCount, batchNo: record.batchNo, warehouseCode, warehouseName }
  }
  type ScannedMaterial = NonNullable<ReturnType<typeof findScannedMaterial>>
  const sharedFields = ({ batchCount, batchNo, warehouseCode, warehouseName, material }: ScannedMaterial) => ({
    batchCount,
    batchNo,
    coefficient: material.coefficient,
    receiptWarehouse: warehouseCode,
    receiptWarehouseName: warehouseName,
    proBatchNo: '',
    type: '1',
  })
  const itemView = (scannedMaterial: ScannedMaterial) => ({
    ...sharedFields(scannedMaterial),
    itemCode: scannedMaterial.material.materialNo,
    itemName: scannedMaterial.material.modelName,
    itemSpec: scannedMaterial.material.modelSpec,
    unit: scannedMaterial.material.unitName,
    subUnit: scannedMaterial.material.auxiliaryUnitName,
  })
  const materialView = (scannedMaterial: ScannedMaterial) => {
    const { materialNo, modelName, modelSpec, unitName, auxiliaryUnitName } = scannedMaterial.material
    // Converted from the summed quantity of the batch, not from one record, and returned under two
    // names that must agree.
    const auxiliaryCount = auxiliary(scannedMaterial.material, scannedMaterial.batchCount)
    return {
      ...sharedFields(scannedMaterial),
      materialNo,
      modelName,
      itemSpec: modelSpec,
      productSpec: modelSpec,
      unitName,
      auxiliaryUnitName,
      factoryCode: 'F1',
      ingredientsBatch: 'PF-1',
      orderLine: '10',
      availableQuantity: scannedMaterial.batchCount,
      auxiliaryQuantity: auxiliaryCount,
      auxiliaryStockQuantity: auxiliaryCount,
    }
  }
  /** Planned quantity of a material in one piece. */
  const quantityPerPiece = (task: ProductionTask, materialNo: string) => {
    const line = feeding.linesOf(task, 'bomInputMaterial').find(need => need.materialNo === materialNo)
    // A need of 50 for a task of 100 pieces gives 0.5. A material without a line in this mode
    // gives 0, so scanning it still yields a row.
    return line ? round(line.neededQuantity / task.neededQuantity) : 0
  }

  const feed = withTask((task, { productBatchNo, inputType, feedingQuantity, auxiliaryQuantity }: FeedBody) => {
    // The quantity is tested first, so zero or a negative number never reaches feeding.feed and
    // gets the same refusal as a batch that is short.
    const isFed = feedingQuantity > 0 && feeding.feed(task, inputType, productBatchNo, feedingQuantity, auxiliaryQuantity)
    return isFed ? null : refuse(400, `批次${productBatchNo}库存不足`)
  })
  function returnBatch({ productionTaskNo, id, requestedReceiptCount }: ReturnBody) {
    // ReturnBody carries productionTaskNo and does not extend TaskReference, so the task is looked
    // up here instead of through withTask.
    const task = tasks.byCode(productionTaskNo)
    if (!task) return unknownTask
    return feeding.returnBatch(task, id, requestedReceiptCount) ? null : refuse(400, '退料数量不能大于投料数量')
  }
  const bind = (msg: string) =>
    withTask((task, { itemCode }: BindBody) => {
      // Without an itemCode no machine matches, so the assignment clears the machine and the call
      // succeeds. That is how one handler serves both binding and unbinding.
      task.machine = machines.find(({ deviceCode }) => deviceCode === itemCode)
      return itemCode && !task.machine ? refuse(400, '设备不存在') : succeed(msg)
    })
  const machineOf = ({ productionOrderCode = '' }: TaskReference) => {
    // An unknown task and a task without a machine both give empty strings here, not a refusal.
    const { deviceCode = '', deviceName = '' } = tasks.byCode(productionOrderCode)?.machine ?? {}
    return { productionEquip: deviceCode, productionEquipName: deviceName }
  }

  return {
    'me/kzrMeInputMaterial/scan': (query: ScanQuery) => {
      const scannedMaterial = findScannedMaterial(query)
      return scannedMaterial ? itemView(scannedMaterial) : refuse(400, '')
    },
    'me/kzrMeInputMaterial/scanPost': (query: ScanQuery) => {
      const scannedMaterial = findScannedMaterial(query)
      // This service answers with a list, so a failed scan is an empty list where the other two
      // scan services refuse.
      if (!scannedMaterial) return []
      const { materialNo } = scannedMaterial.material
      return [
        {
          ...itemView(scannedMaterial),
          itemId: keyOf('item', materialNo),
          lineIsImType: '1',
          bomBasicQuality: quantityPerPiece(scannedMaterial.task, materialNo),
        },
      ]
    },
    'me/kzrMeInputMaterial/scanIm': (query: ScanQuery) => {
      const scannedMaterial = findScannedMaterial(query)
      return scannedMaterial ? materialView(scannedMaterial) : refuse(400, '')
    },
    'me/kzrMeInputMaterial/confirmAl': feed,
    'me/kzrMeInputMaterial/confirmIm': feed,
    'me/kzrMeInputMaterial/feedingMaterial': feed,
    /** Feeds all batches or, if one is short, none. */
    'me/kzrMeInputMaterial/confirmImList': (batches: FeedBody[], call: UserCall) => {
      for (const { productBatchNo } of batches) {
        // Adds up the entries with the same batch number, because each could pass alone. Two
        // entries of 30 from a batch with 50 available make 60 and are refused before the first
        // one is fed.
        const fedQuantity = sumOf(
          batches.filter(batch => batch.productBatchNo === productBatchNo),
          ({ feedingQuantity }) => feedingQuantity,
        )
        if (fedQuantity > sumOf(feeding.findRecords(productBatchNo), stock.available))
          return refuse(400, `批次${productBatchNo}库存不足`)
      }
      // The callback of feed gives null on success, so find(Boolean) picks the first refusal, or
      // undefined if there is none.
      return batches.map(batch => feed(batch, call)).find(Boolean)
    },
    'me/kzrMeInputMaterial/returnAl': returnBatch,
    'me/kzrMeInputMaterial/returnIm': returnBatch,
    'me/kzrMeInputMaterial/queryDeviceInfo': machineOf,
    // Machine that is assigned to a task.
    'me/kzrMeInputMaterial/showScan': machineOf,
    'me/kzrMeInputMaterial/getResult': bind('绑定成功'),
    'me/kzrMeInputMaterial/deleteScan': bind('解绑成功'),
  }
}
