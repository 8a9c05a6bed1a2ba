import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import { materialOf } from '../warehouse/materials'
import { round } from '../warehouse/quantities'
import { isSamePlace, newSerials, type Stock } from '../warehouse/stock'
import { systemOf } from './processes'
import type { ProductionTask } from './tasks'

/** One line of a production report, as it is sent. */
export interface ReportedLine {
  productCode: string
  itemType?: string | null
  mainQuantity: number | string
  secondQuantity?: number | string
  secondQuantityName?: string
  pushWarehouseCode?: string
  shelfAreaCode?: string
  shelfCode?: string
  proBatchNo?: string
  orderLine?: string
  /** Only set if the report names the device. */
  deviceName?: string
}

/** Result of a full inspection for one quality class. */
export interface CheckedPart {
  stockInNum: number | string
  /** "3" for rejects. */
  stockType: string
  qualityType: string
  warehouseCode: string
  warehouseName: string
  remark: string
}

/** A batch of finished products that was reported. */
export interface ReportedBatch {
  id: string
  recordId: string
  task: ProductionTask
  line: ReportedLine
  quantity: number
  batchNo: string
  reporter: string
  time: string
  /**
   * Full inspection that the batch has to pass before it goes into stock. `task` is the inspection task of the newer quality
   * service, whose quantity follows the report.
   */
  check?: { id: string; number: string; parts?: CheckedPart[]; task?: { batchNum: number } }
}

/** Production reports, and the stock that they create. */
export function createReports({ newId, newNumber }: Ids, stock: Stock) {
  const all: ReportedBatch[] = []

  function placeOf(line: ReportedLine) {
    const warehouseCode = line.pushWarehouseCode ?? ''
    const place = { warehouseCode, shelfAreaCode: line.shelfAreaCode ?? '', shelfCode: line.shelfCode ?? '' }
    return { factoryCode: `F${warehouseCode[1]}`, ...place }
  }

  /** `numberedPieces`: number of pieces of the batch that already have serial numbers. */
  function store(batchNo: string, line: ReportedLine, quantity: number, numberedPieces = 0) {
    const { productCode } = line
    const serials = newSerials(productCode, batchNo, quantity, numberedPieces)
    stock.put(placeOf(line), productCode, batchNo, quantity, { serials })
  }

  /** Takes a reported batch out of stock again. Returns false if it was inspected, or part of it has left its place. */
  function takeBack({ batchNo, line, quantity, check }: ReportedBatch): boolean {
    if (check) return !check.parts
    const storedRecords = stock.records.filter(entry => entry.batchNo === batchNo && isSamePlace(entry, placeOf(line)))
    return !quantity || !!stock.take(storedRecords, quantity)
  }

  /** Adds to the reported quantity of the task. Rejects do not count, since they have to be produced again. */
  function addToReported({ task, line, check }: ReportedBatch, quantity: number) {
    if (check?.task) check.task.batchNum = round(check.task.batchNum + quantity)
    if (line.productCode === task.order.materialNo && !line.itemType?.startsWith('不良'))
      task.reportedQuantity = round(task.reportedQuantity + quantity)
  }

  return {
    all,
    batchesOf: (task: ProductionTask) => all.filter(reportedBatch => reportedBatch.task === task),
    /** Creates the earlier reports of a running task. */
    addInitial(task: ProductionTask) {
      const { order, process, reportedQuantity } = task
      const isChecked = 'isCheck' in systemOf(process.processCode)
      function add(quantity: number, parts?: CheckedPart[]) {
        const line = {
          productCode: order.materialNo,
          itemType: isChecked ? null : '良品',
          mainQuantity: quantity,
          secondQuantity: round(quantity * materialOf(order.materialNo)!.coefficient),
          proBatchNo: `${order.orderCode}-B1`,
          orderLine: '10',
        }
        const check = isChecked ? { id: newId('allTask'), number: newNumber('QJ'), parts } : undefined
        const details = { batchNo: newNumber('PC'), reporter: '韩雪', time: timeText(), check }
        all.push({ id: newId('repRecord'), recordId: newId('operateRecord'), task, line, quantity, ...details })
      }
      if (!isChecked) return add(reportedQuantity)
      // 10 pieces have passed their inspection.
      const part = { stockInNum: 10, stockType: '1', qualityType: '良品', remark: '' }
      add(reportedQuantity - 10)
      add(10, [{ ...part, warehouseCode: 'W102', warehouseName: '成品仓' }])
    },
    /**
     * Reports a batch for each line, and puts it into stock or sends it to inspection. `hasNextStep`: neither, because further work
     * steps follow.
     */
    report(user: Person, task: ProductionTask, lines: ReportedLine[], isChecked: boolean, hasNextStep = false) {
      const recordId = newId('operateRecord')
      const reportedBatches = lines
        .filter(({ mainQuantity }) => Number(mainQuantity) > 0)
        .map((line): ReportedBatch => {
          const quantity = round(Number(line.mainQuantity))
          const batchNo = newNumber('P')
          if (!isChecked && !hasNextStep) store(batchNo, line, quantity)
          const check = isChecked ? { id: newId('allTask'), number: newNumber('QJ') } : undefined
          const details = { batchNo, reporter: user.realName, time: timeText(), check }
          return { id: newId('repRecord'), recordId, task, line, quantity, ...details }
        })
      all.unshift(...reportedBatches)
      if (!hasNextStep) for (const batch of reportedBatches) addToReported(batch, batch.quantity)
      return reportedBatches
    },
    /** Corrects a report. Returns false if the batch was inspected or has left its place meanwhile. */
    correct(reportedBatch: ReportedBatch, line: ReportedLine): boolean {
      const quantity = round(Number(line.mainQuantity))
      const isElsewhere = !isSamePlace(placeOf(line), placeOf(reportedBatch.line))
      if (isElsewhere || quantity !== reportedBatch.quantity) {
        if (!takeBack(reportedBatch)) return false
        if (quantity && !reportedBatch.check) store(reportedBatch.batchNo, line, quantity)
      }
      addToReported(reportedBatch, quantity - reportedBatch.quantity)
      Object.assign(reportedBatch, { line, quantity })
      return true
    },
    remove(reportedBatch: ReportedBatch): boolean {
      if (!takeBack(reportedBatch)) return false
      addToReported(reportedBatch, -reportedBatch.quantity)
      all.splice(all.indexOf(reportedBatch), 1)
      return true
    },
    /** Stores the result of a full inspection, and puts the parts that have a warehouse into stock. */
    check({ check, batchNo, line, task }: ReportedBatch, parts: CheckedPart[]) {
      check!.parts = parts
      let storedQuantity = 0
      for (const { stockInNum, stockType, warehouseCode } of parts) {
        const quantity = round(Number(stockInNum))
        if (quantity && warehouseCode) store(batchNo, { ...line, pushWarehouseCode: warehouseCode }, quantity, storedQuantity)
        storedQuantity += quantity
        if (stockType === '3' && line.productCode === task.order.materialNo)
          task.reportedQuantity = round(task.reportedQuantity - quantity)
      }
    },
  }
}
