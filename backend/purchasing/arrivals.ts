import { refuse } from '../answers'
import type { Ids } from '../ids'
import type { Person } from '../people'
import { hasNewerInspections, type Inspections } from '../quality'
import { timeText } from '../records'
import { placeFields } from '../warehouse/places'
import { round, sumOf, type Quantity } from '../warehouse/quantities'
import { newSerials, type Stock } from '../warehouse/stock'
import { vendorOf } from '../warehouse/suppliers'
import type { Order, OrderLine } from './orders'

/** Quantities in main units. */
export interface ArrivalLine {
  id: string
  materialNo: string
  /** Nothing where the goods were never ordered. */
  source?: OrderLine
  shipped: number
  arrived: number
  /** Sent to inspection, what of it was not accepted there, and put into stock. */
  inspected: number
  rejected: number
  stored: number
  inspection?: {
    number: string
    /** "1" good, "2" not; empty as long as nobody has said. */
    outcome(): string
  }
  storageCode: string
  /** What was entered beside, such as batches and prices. */
  entered: SentLine
}

export interface Arrival {
  id: string
  arrivalNo: string
  arrivalType: string
  status: string
  /** "Y": the warehouse counts it before it counts as arrived. */
  arrivalConfirm: 'Y' | 'N'
  purchaseType: string
  vendorCode: string
  shipDate: string
  /** A delivery note of the supplier, until he sends it. */
  bySupplier: boolean
  head: object
  lines: ArrivalLine[]
}

/** A line as it is sent: by the order that it fulfils, or by the material. */
export interface SentLine {
  id?: string
  primaryCode?: string
  itemCode?: string
  orderNo?: string
  orderRowIndex?: number | string
  shipQuantity?: Quantity
  convertShipQuantity?: Quantity
  convertCoefficient?: Quantity
  arrivalQuantity?: Quantity
  storageCode?: string
  /** The numbers of its batches, joined by ",", and how much came of each. */
  batchNo?: string
  batchNoInfoList?: SentBatch[]
}
interface SentBatch {
  batchNo: string
  quantity?: Quantity
}

export const arrivalStatuses: Record<string, string> = {
  newing: '新建',
  delivery: '已送货',
  confirmed: '已确认',
  nullify: '已作废',
}

/** What has to be inspected before it goes into stock: all that is worked on, and bearings. */
export const needsInspection = (materialNo: string) => /^M-(1|2002|2003)/.test(materialNo)

/** Main units in one unit in which goods are delivered: as ordered, else as it was entered. */
export const coefficientOf = (source: OrderLine | undefined, entered: SentLine) =>
  source?.unit.coefficient ?? (Number(entered.convertCoefficient) || 1)

const outcomes: Record<string, string> = { OK: '1', NG: '2' }

/** What the arrivals are made with, and what they change. */
export interface ArrivalNeeds extends Ids {
  stock: Stock
  inspections: Inspections
}

export function createArrivals({ newId, newNumber, stock, inspections }: ArrivalNeeds, orders: Order[]) {
  const arrivals: Arrival[] = []

  /** What was delivered of an order line. Of what the warehouse has counted, only that came. */
  const deliveredOf = (source: OrderLine) =>
    arrivals
      .filter(({ status }) => status !== 'nullify')
      .flatMap(({ status, lines }) =>
        lines.map(line => ({ line, quantity: status === 'confirmed' ? line.arrived : line.shipped })),
      )
      .filter(({ line }) => line.source === source)
  /** What of it nobody has delivered yet, but for one arrival line. */
  function openOf(source: OrderLine, except?: ArrivalLine) {
    const others = deliveredOf(source).filter(({ line }) => line !== except)
    return round(source.quantity + source.returned - source.earlier - sumOf(others, ({ quantity }) => quantity))
  }
  const limitOf = (source: OrderLine, except?: ArrivalLine) =>
    round(openOf(source, except) + (source.quantity * source.overChargeRate) / 100)

  const sourceOf = ({ orderNo, orderRowIndex }: SentLine) =>
    orders.find(order => order.orderNo === orderNo)?.lines.find(({ rowIndex }) => String(rowIndex) === String(orderRowIndex))

  /** `inOrderUnits`: the edition counts what arrives in the unit of the order. */
  function quantityOf(sent: SentLine, source: OrderLine | undefined, inOrderUnits: boolean) {
    const coefficient = coefficientOf(source, sent)
    return round(inOrderUnits ? Number(sent.convertShipQuantity ?? 0) * coefficient : Number(sent.shipQuantity ?? 0))
  }

  function newLine(sent: SentLine, shipped: number): ArrivalLine {
    const source = sourceOf(sent)
    const { itemCode = '', storageCode = source?.storageCode ?? 'W101' } = sent
    const materialNo = source?.materialNo ?? itemCode
    return {
      id: newId('purchaseArrivalDetail'),
      materialNo,
      source,
      shipped,
      arrived: shipped,
      inspected: 0,
      rejected: 0,
      stored: 0,
      storageCode: storageCode || 'W101',
      entered: sent,
    }
  }

  function add(given: Partial<Arrival>) {
    const vendor = vendorOf(given.vendorCode ?? '')
    const arrival: Arrival = {
      id: newId('purchaseArrival'),
      arrivalNo: newNumber('DH'),
      arrivalType: 'arrivalOrder',
      status: 'newing',
      arrivalConfirm: vendor?.mustConfirm ? 'Y' : 'N',
      purchaseType: 'NORMAL',
      vendorCode: '',
      shipDate: timeText().slice(0, 10),
      bySupplier: false,
      head: {},
      lines: [],
      ...given,
    }
    arrivals.unshift(arrival)
    return arrival
  }

  /** Lines of orders that come with an arrival. A refusal says why they cannot. */
  function takeLines(arrival: Arrival, sent: SentLine[], quantity: (line: SentLine, source: OrderLine) => number) {
    if (arrival.status !== 'newing') return refuse(400, `到货单${arrivalStatuses[arrival.status]}，请刷新`)
    const found = sent.map(line => ({ line, source: sourceOf(line) }))
    const [{ source: first } = { source: undefined }] = found
    if (!first || found.some(({ source }) => !source)) return refuse(400, '采购订单行不存在')
    const vendorCode = arrival.vendorCode || first.order.vendorCode
    if (found.some(({ source }) => source!.order.vendorCode !== vendorCode)) return refuse(400, '只能添加同一个供应商的订单')
    const isThere = found.find(({ source }) => arrival.lines.some(line => line.source === source))
    if (isThere) return refuse(400, `采购订单${isThere.line.orderNo}的该行已在到货单中`)
    const tooMuch = found.find(({ line, source }) => quantity(line, source!) > limitOf(source!))
    if (tooMuch) return refuse(400, `采购订单${tooMuch.line.orderNo}的送货数量超出未到货数量`)
    arrival.vendorCode = vendorCode
    arrival.lines.push(...found.map(({ line, source }) => newLine(line, quantity(line, source!))))
    return undefined
  }

  /** Takes what was entered in an arrival, and brings it into its next state. */
  function update(arrival: Arrival | undefined, sent: SentLine[], status: string, inOrderUnits: boolean, head: object) {
    if (!arrival) return refuse(404, '到货单不存在')
    const isCounted = arrival.status === 'delivery' && arrival.arrivalConfirm === 'Y' && status === 'confirmed'
    if (!isCounted && (arrival.status !== 'newing' || !['newing', 'delivery'].includes(status)))
      return refuse(400, `到货单${arrivalStatuses[arrival.status]}，请刷新`)
    const byHand = arrival.arrivalType === 'arrivalHand'
    const changes = sent.map(line => {
      const known = arrival.lines.find(({ id }) => id === (line.id ?? line.primaryCode))
      return { line, known: known ?? (byHand && !line.id ? newLine(line, 0) : undefined) }
    })
    if (changes.some(({ known }) => !known)) return refuse(400, '到货明细不存在，请刷新')
    if (!changes.length && status !== 'newing') return refuse(400, '到货明细不能为空')
    for (const { line, known } of changes) {
      const shipped = quantityOf(line, known!.source, inOrderUnits)
      if (known!.source && shipped > limitOf(known!.source, known)) return refuse(400, `物料${known!.materialNo}超出未到货数量`)
      if (status !== 'newing' && !(shipped > 0)) return refuse(400, `物料${known!.materialNo}的送货数量须大于0`)
    }
    for (const { line, known } of changes) {
      const coefficient = inOrderUnits ? coefficientOf(known!.source, line) : 1
      known!.shipped = quantityOf(line, known!.source, inOrderUnits)
      known!.arrived = round(Number(line.arrivalQuantity ?? 0) * coefficient)
      known!.storageCode = line.storageCode || known!.storageCode
      known!.entered = { ...known!.entered, ...line }
    }
    if (byHand) arrival.lines = changes.map(({ known }) => known!)
    Object.assign(arrival, { status, head: { ...arrival.head, ...head } })
    return { id: arrival.id, arrivalNo: arrival.arrivalNo }
  }

  const hasArrived = ({ status, arrivalConfirm }: Arrival) =>
    status === 'confirmed' || (status === 'delivery' && arrivalConfirm === 'N')
  const toInspect = (arrival: Arrival) =>
    hasArrived(arrival) ? arrival.lines.filter(line => needsInspection(line.materialNo) && line.inspected < line.arrived) : []

  /** Goods without batch numbers lie in stock under that of their arrival. */
  const batchesOf = ({ arrivalNo }: Arrival, { batchNo, batchNoInfoList }: SentLine): SentBatch[] =>
    batchNoInfoList?.length ? batchNoInfoList : [{ batchNo: batchNo || arrivalNo }]

  /** Puts more of a line into stock, its first batch first. */
  function store(arrival: Arrival, line: ArrivalLine, quantity: number) {
    const { materialNo, storageCode: warehouseCode, entered, source } = line
    const place = placeFields({ factoryCode: `F${warehouseCode[1]}`, warehouseCode })
    const supplierName = vendorOf(arrival.vendorCode)?.vendorName
    const sameGoods = arrival.lines.filter(other => other.materialNo === materialNo)
    const all = round(line.stored + quantity)
    const batches = batchesOf(arrival, entered)
    let end = 0
    for (const batch of batches) {
      const { batchNo } = batch
      // The last one has what is left.
      end = batch === batches.at(-1) ? all : Math.min(all, end + Number(batch.quantity ?? 0) * coefficientOf(source, entered))
      const part = round(end - line.stored)
      if (part <= 0) continue
      const before = sumOf(sameGoods, ({ stored }) => stored)
      stock.put(place, materialNo, batchNo, part, { serials: newSerials(materialNo, batchNo, part, before), supplierName })
      line.stored = round(line.stored + part)
    }
  }

  /** Puts into stock what needs no inspection, each line once. */
  function storeGoods(arrival: Arrival) {
    if (!hasArrived(arrival)) return
    for (const line of arrival.lines.filter(({ materialNo, stored }) => !needsInspection(materialNo) && !stored))
      store(arrival, line, line.arrived)
  }

  /** Puts all of it into stock as it comes: nobody counts or inspects it any more. */
  function storeAtOnce(arrival: Arrival) {
    arrival.arrivalConfirm = 'N'
    for (const line of toInspect(arrival)) {
      line.inspected = line.arrived
      store(arrival, line, line.arrived)
    }
    storeGoods(arrival)
  }

  /** What is found good goes into stock then. What nobody inspects after all can be sent to inspection again. */
  function inspect(user: Person, arrival: Arrival, line: ArrivalLine, batchNum: number) {
    const { arrivalNo, vendorCode } = arrival
    const { materialNo, storageCode: warehouseCode, entered } = line
    const supplierName = vendorOf(vendorCode)?.vendorName ?? ''
    const batchNo = entered.batchNo || arrivalNo
    const before = line.inspection
    function settled(accepted?: number) {
      if (accepted === undefined) {
        Object.assign(line, { inspected: round(line.inspected - batchNum), inspection: before })
        return
      }
      line.rejected = round(line.rejected + batchNum - accepted)
      store(arrival, line, accepted)
    }
    if (hasNewerInspections(user)) {
      const origin = { standardType: 'IQC', arrivalDocNo: arrivalNo, productBatch: batchNo, supplierName, warehouseCode }
      const inspection = inspections.orderNewer(user, materialNo, { ...origin, batchNum, settled })
      line.inspection = { number: inspection.inspDocNo, outcome: () => outcomes[inspection.inspResult ?? ''] ?? '' }
    } else {
      const origin = { arrivalBillNo: arrivalNo, batchNo, supplierCodeStr: supplierName }
      const task = inspections.order(user, 1, materialNo, { ...origin, batchNum, settled })
      line.inspection = { number: task.checkoutCode, outcome: () => task.checkoutResult }
    }
    line.inspected = round(line.inspected + batchNum)
  }

  return {
    all: arrivals,
    add,
    remove: (arrival: Arrival) => void arrivals.splice(arrivals.indexOf(arrival), 1),
    takeLines,
    update,
    openOf,
    /** What of an order line lies in stock, or did. */
    storedOf: (source: OrderLine) => round(source.earlier + sumOf(deliveredOf(source), ({ line }) => line.stored)),
    quantityOf,
    toInspect,
    storeGoods,
    storeAtOnce,
    inspect,
    find: (id: string) => arrivals.find(arrival => arrival.id === id),
    byNumber: (arrivalNo: string) => arrivals.find(arrival => arrival.arrivalNo === arrivalNo),
    isWhollyInspected: (arrival: Arrival) =>
      arrival.lines.length > 0 &&
      arrival.lines.every(({ materialNo, inspected, arrived }) => !needsInspection(materialNo) || inspected >= arrived),
  }
}
