import type { Ids } from '../ids'
import type { Person } from '../people'
import { timeText } from '../records'
import { materialOf } from '../warehouse/materials'
import { round } from '../warehouse/quantities'
import { isSame, newSerials, type Stock } from '../warehouse/stock'
import { systemOf } from './processes'
import type { ProductionTask } from './tasks'

/** What somebody made, as he reports it. */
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
  /** Where the report names the device. */
  deviceName?: string
}

/** What a full inspection has found of one class of quality. */
export interface CheckedPart {
  stockInNum: number | string
  /** "3": rejects. */
  stockType: string
  qualityType: string
  warehouseCode: string
  warehouseName: string
  remark: string
}

/** A batch that was reported. */
export interface Reported {
  id: string
  recordId: string
  task: ProductionTask
  line: ReportedLine
  quantity: number
  batchNo: string
  reporter: string
  time: string
  /** Its full inspection, if it has to pass one before it goes into stock. `task`: of a newer one, which says how much there is. */
  check?: { id: string; number: string; parts?: CheckedPart[]; task?: { batchNum: number } }
}

/** What the factory has made. */
export function createReports({ newId, newNumber }: Ids, stock: Stock) {
  const all: Reported[] = []

  function placeOf(line: ReportedLine) {
    const warehouseCode = line.pushWarehouseCode ?? ''
    const place = { warehouseCode, shelfAreaCode: line.shelfAreaCode ?? '', shelfCode: line.shelfCode ?? '' }
    return { factoryCode: `F${warehouseCode[1]}`, ...place }
  }

  /** `before`: how many pieces of the batch have got their numbers already. */
  function store(batchNo: string, line: ReportedLine, quantity: number, before = 0) {
    const { productCode } = line
    const serials = newSerials(productCode, batchNo, quantity, before)
    stock.put(placeOf(line), productCode, batchNo, quantity, { serials })
  }

  /** Takes it out of stock again. False: it has been inspected, or does not all lie there any more. */
  function takeBack({ batchNo, line, quantity, check }: Reported): boolean {
    if (check) return !check.parts
    const stored = stock.records.filter(entry => entry.batchNo === batchNo && isSame(entry, placeOf(line)))
    return !quantity || !!stock.take(stored, quantity)
  }

  /** Rejects have to be made once more. */
  function count({ task, line, check }: Reported, quantity: number) {
    if (check?.task) check.task.batchNum = round(check.task.batchNum + quantity)
    if (line.productCode === task.order.materialNo && !line.itemType?.startsWith('不良'))
      task.reported = round(task.reported + quantity)
  }

  return {
    all,
    of: (task: ProductionTask) => all.filter(reported => reported.task === task),
    /** What is under way was reported before, and has long gone on. */
    begin(task: ProductionTask) {
      const { order, process, reported } = task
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
        const told = { batchNo: newNumber('PC'), reporter: '韩雪', time: timeText(), check }
        all.push({ id: newId('repRecord'), recordId: newId('operateRecord'), task, line, quantity, ...told })
      }
      if (!isChecked) return add(reported)
      // Some of it has passed its inspection.
      const part = { stockInNum: 10, stockType: '1', qualityType: '良品', remark: '' }
      add(reported - 10)
      add(10, [{ ...part, warehouseCode: 'W102', warehouseName: '成品仓' }])
    },
    /** Puts it into stock, or sends it to inspection. `goesOn`: neither, since there is more to do with it. */
    report(user: Person, task: ProductionTask, lines: ReportedLine[], isChecked: boolean, goesOn = false) {
      const recordId = newId('operateRecord')
      const reported = lines
        .filter(({ mainQuantity }) => Number(mainQuantity) > 0)
        .map((line): Reported => {
          const quantity = round(Number(line.mainQuantity))
          const batchNo = newNumber('P')
          if (!isChecked && !goesOn) store(batchNo, line, quantity)
          const check = isChecked ? { id: newId('allTask'), number: newNumber('QJ') } : undefined
          const told = { batchNo, reporter: user.realName, time: timeText(), check }
          return { id: newId('repRecord'), recordId, task, line, quantity, ...told }
        })
      all.unshift(...reported)
      if (!goesOn) for (const each of reported) count(each, each.quantity)
      return reported
    },
    /** Somebody has reported something else by mistake. False: it has gone on meanwhile. */
    correct(reported: Reported, line: ReportedLine): boolean {
      const quantity = round(Number(line.mainQuantity))
      const isElsewhere = !isSame(placeOf(line), placeOf(reported.line))
      if (isElsewhere || quantity !== reported.quantity) {
        if (!takeBack(reported)) return false
        if (quantity && !reported.check) store(reported.batchNo, line, quantity)
      }
      count(reported, quantity - reported.quantity)
      Object.assign(reported, { line, quantity })
      return true
    },
    remove(reported: Reported): boolean {
      if (!takeBack(reported)) return false
      count(reported, -reported.quantity)
      all.splice(all.indexOf(reported), 1)
      return true
    },
    /** What was inspected in full lies in stock from then on, but for parts that have no warehouse. */
    check({ check, batchNo, line, task }: Reported, parts: CheckedPart[]) {
      check!.parts = parts
      let stored = 0
      for (const { stockInNum, stockType, warehouseCode } of parts) {
        const quantity = round(Number(stockInNum))
        if (quantity && warehouseCode) store(batchNo, { ...line, pushWarehouseCode: warehouseCode }, quantity, stored)
        stored += quantity
        if (stockType === '3' && line.productCode === task.order.materialNo) task.reported = round(task.reported - quantity)
      }
    },
  }
}
