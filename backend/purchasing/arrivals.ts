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

/** A line of an arrival. Quantities are in main units. */
export interface ArrivalLine {
  id: string
  materialNo: string
  /** Order line of the goods. Undefined if they were never ordered. */
  source?: OrderLine
  shippedQuantity: number
  arrivedQuantity: number
  /** Quantities that were sent to inspection, rejected there, and put into stock. */
  inspectedQuantity: number
  rejectedQuantity: number
  storedQuantity: number
  inspection?: {
    number: string
    /** "1" accepted, "2" rejected, empty before the result. */
    outcome(): string
  }
  storageCode: string
  /** All fields as they were entered, such as batches and prices. */
  enteredFields: LineBody
}

export interface Arrival {
  id: string
  arrivalNo: string
  arrivalType: string
  status: string
  /** "Y" if the goods count as arrived only after the warehouse has counted them. */
  arrivalConfirm: 'Y' | 'N'
  purchaseType: string
  vendorCode: string
  shipDate: string
  /** Whether the supplier created it as a delivery note. The buyer only sees it once it is sent. */
  isFromSupplier: boolean
  head: object
  lines: ArrivalLine[]
}

/** A line in a request body. It refers to an order line, or to a material. */
export interface LineBody {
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
  /** Batch numbers, joined by ",", and the quantity of each batch. */
  batchNo?: string
  batchNoInfoList?: BatchBody[]
}
interface BatchBody {
  batchNo: string
  quantity?: Quantity
}

export const arrivalStatuses: Record<string, string> = {
  newing: '新建',
  delivery: '已送货',
  confirmed: '已确认',
  nullify: '已作废',
}

/** Whether a material is inspected before it goes into stock: raw materials, bearings and servo motors. */
export const needsInspection = (materialNo: string) => /^M-(1|2002|2003)/.test(materialNo)

/** Number of main units per delivery unit: that of the order line, else the entered one. */
export const coefficientOf = (source: OrderLine | undefined, body: LineBody) =>
  source?.unit.coefficient ?? (Number(body.convertCoefficient) || 1)

const outcomes: Record<string, string> = { OK: '1', NG: '2' }

/** Parts of the backend that arrivals depend on. */
export interface ArrivalDependencies extends Ids {
  stock: Stock
  inspections: Inspections
}

export function createArrivals({ newId, newNumber, stock, inspections }: ArrivalDependencies, orders: Order[]) {
  const arrivals: Arrival[] = []

  /** Arrival lines for an order line, with the counted quantity if the arrival is confirmed, else the shipped one. */
  const deliveredOf = (source: OrderLine) =>
    arrivals
      .filter(({ status }) => status !== 'nullify')
      .flatMap(({ status, lines }) =>
        lines.map(line => ({ line, quantity: status === 'confirmed' ? line.arrivedQuantity : line.shippedQuantity })),
      )
      .filter(({ line }) => line.source === source)
  /** Quantity of an order line that is not delivered yet, ignoring the arrival line `except`. */
  function openOf(source: OrderLine, except?: ArrivalLine) {
    const otherLines = deliveredOf(source).filter(({ line }) => line !== except)
    return round(
      source.quantity + source.returnedQuantity - source.arrivedEarlier - sumOf(otherLines, ({ quantity }) => quantity),
    )
  }
  const limitOf = (source: OrderLine, except?: ArrivalLine) =>
    round(openOf(source, except) + (source.quantity * source.overChargeRate) / 100)

  const sourceOf = ({ orderNo, orderRowIndex }: LineBody) =>
    orders.find(order => order.orderNo === orderNo)?.lines.find(({ rowIndex }) => String(rowIndex) === String(orderRowIndex))

  /** Shipped quantity in main units. `inOrderUnits`: whether the edition enters it in the unit of the order. */
  function quantityOf(body: LineBody, source: OrderLine | undefined, inOrderUnits: boolean) {
    const coefficient = coefficientOf(source, body)
    return round(inOrderUnits ? Number(body.convertShipQuantity ?? 0) * coefficient : Number(body.shipQuantity ?? 0))
  }

  function newLine(body: LineBody, shippedQuantity: number): ArrivalLine {
    const source = sourceOf(body)
    const { itemCode = '', storageCode = source?.storageCode ?? 'W101' } = body
    const materialNo = source?.materialNo ?? itemCode
    return {
      id: newId('purchaseArrivalDetail'),
      materialNo,
      source,
      shippedQuantity,
      arrivedQuantity: shippedQuantity,
      inspectedQuantity: 0,
      rejectedQuantity: 0,
      storedQuantity: 0,
      storageCode: storageCode || 'W101',
      enteredFields: body,
    }
  }

  function add(fields: Partial<Arrival>) {
    const vendor = vendorOf(fields.vendorCode ?? '')
    const arrival: Arrival = {
      id: newId('purchaseArrival'),
      arrivalNo: newNumber('DH'),
      arrivalType: 'arrivalOrder',
      status: 'newing',
      arrivalConfirm: vendor?.mustConfirm ? 'Y' : 'N',
      purchaseType: 'NORMAL',
      vendorCode: '',
      shipDate: timeText().slice(0, 10),
      isFromSupplier: false,
      head: {},
      lines: [],
      ...fields,
    }
    arrivals.unshift(arrival)
    return arrival
  }

  /** Adds order lines to an arrival. Returns a refusal if one cannot be added. */
  function addOrderLines(arrival: Arrival, bodies: LineBody[], quantity: (line: LineBody, source: OrderLine) => number) {
    if (arrival.status !== 'newing') return refuse(400, `到货单${arrivalStatuses[arrival.status]}，请刷新`)
    const linesWithSource = bodies.map(line => ({ line, source: sourceOf(line) }))
    const [{ source: first } = { source: undefined }] = linesWithSource
    if (!first || linesWithSource.some(({ source }) => !source)) return refuse(400, '采购订单行不存在')
    const vendorCode = arrival.vendorCode || first.order.vendorCode
    if (linesWithSource.some(({ source }) => source!.order.vendorCode !== vendorCode))
      return refuse(400, '只能添加同一个供应商的订单')
    const duplicate = linesWithSource.find(({ source }) => arrival.lines.some(line => line.source === source))
    if (duplicate) return refuse(400, `采购订单${duplicate.line.orderNo}的该行已在到货单中`)
    const excessLine = linesWithSource.find(({ line, source }) => quantity(line, source!) > limitOf(source!))
    if (excessLine) return refuse(400, `采购订单${excessLine.line.orderNo}的送货数量超出未到货数量`)
    arrival.vendorCode = vendorCode
    arrival.lines.push(...linesWithSource.map(({ line, source }) => newLine(line, quantity(line, source!))))
    return undefined
  }

  /** Saves the entered lines of an arrival, and sets its next status. */
  function update(arrival: Arrival | undefined, bodies: LineBody[], status: string, inOrderUnits: boolean, head: object) {
    if (!arrival) return refuse(404, '到货单不存在')
    const isCounted = arrival.status === 'delivery' && arrival.arrivalConfirm === 'Y' && status === 'confirmed'
    if (!isCounted && (arrival.status !== 'newing' || !['newing', 'delivery'].includes(status)))
      return refuse(400, `到货单${arrivalStatuses[arrival.status]}，请刷新`)
    const isManual = arrival.arrivalType === 'arrivalHand'
    const changes = bodies.map(line => {
      const storedLine = arrival.lines.find(({ id }) => id === (line.id ?? line.primaryCode))
      return { line, storedLine: storedLine ?? (isManual && !line.id ? newLine(line, 0) : undefined) }
    })
    if (changes.some(({ storedLine }) => !storedLine)) return refuse(400, '到货明细不存在，请刷新')
    if (!changes.length && status !== 'newing') return refuse(400, '到货明细不能为空')
    for (const { line, storedLine } of changes) {
      const shippedQuantity = quantityOf(line, storedLine!.source, inOrderUnits)
      if (storedLine!.source && shippedQuantity > limitOf(storedLine!.source, storedLine))
        return refuse(400, `物料${storedLine!.materialNo}超出未到货数量`)
      if (status !== 'newing' && !(shippedQuantity > 0)) return refuse(400, `物料${storedLine!.materialNo}的送货数量须大于0`)
    }
    for (const { line, storedLine } of changes) {
      const coefficient = inOrderUnits ? coefficientOf(storedLine!.source, line) : 1
      storedLine!.shippedQuantity = quantityOf(line, storedLine!.source, inOrderUnits)
      storedLine!.arrivedQuantity = round(Number(line.arrivalQuantity ?? 0) * coefficient)
      storedLine!.storageCode = line.storageCode || storedLine!.storageCode
      storedLine!.enteredFields = { ...storedLine!.enteredFields, ...line }
    }
    if (isManual) arrival.lines = changes.map(({ storedLine }) => storedLine!)
    Object.assign(arrival, { status, head: { ...arrival.head, ...head } })
    return { id: arrival.id, arrivalNo: arrival.arrivalNo }
  }

  const hasArrived = ({ status, arrivalConfirm }: Arrival) =>
    status === 'confirmed' || (status === 'delivery' && arrivalConfirm === 'N')
  const toInspect = (arrival: Arrival) =>
    hasArrived(arrival)
      ? arrival.lines.filter(line => needsInspection(line.materialNo) && line.inspectedQuantity < line.arrivedQuantity)
      : []

  /** Batches of a line. Goods without a batch number are stored under the number of their arrival. */
  const batchesOf = ({ arrivalNo }: Arrival, { batchNo, batchNoInfoList }: LineBody): BatchBody[] =>
    batchNoInfoList?.length ? batchNoInfoList : [{ batchNo: batchNo || arrivalNo }]

  /** Puts a further quantity of a line into stock, batch by batch. */
  function storeQuantity(arrival: Arrival, line: ArrivalLine, quantity: number) {
    const { materialNo, storageCode: warehouseCode, enteredFields, source } = line
    const place = placeFields({ factoryCode: `F${warehouseCode[1]}`, warehouseCode })
    const supplierName = vendorOf(arrival.vendorCode)?.vendorName
    const sameGoods = arrival.lines.filter(other => other.materialNo === materialNo)
    const all = round(line.storedQuantity + quantity)
    const batches = batchesOf(arrival, enteredFields)
    let end = 0
    for (const batch of batches) {
      const { batchNo } = batch
      // The last batch takes the remaining quantity.
      end =
        batch === batches.at(-1) ? all : Math.min(all, end + Number(batch.quantity ?? 0) * coefficientOf(source, enteredFields))
      const part = round(end - line.storedQuantity)
      if (part <= 0) continue
      const storedBefore = sumOf(sameGoods, ({ storedQuantity }) => storedQuantity)
      stock.put(place, materialNo, batchNo, part, { serials: newSerials(materialNo, batchNo, part, storedBefore), supplierName })
      line.storedQuantity = round(line.storedQuantity + part)
    }
  }

  /** Puts the lines that need no inspection into stock, unless they already are. */
  function storeGoods(arrival: Arrival) {
    if (!hasArrived(arrival)) return
    for (const line of arrival.lines.filter(({ materialNo, storedQuantity }) => !needsInspection(materialNo) && !storedQuantity))
      storeQuantity(arrival, line, line.arrivedQuantity)
  }

  /** Puts all goods of an arrival into stock, without counting or inspecting them. */
  function storeAtOnce(arrival: Arrival) {
    arrival.arrivalConfirm = 'N'
    for (const line of toInspect(arrival)) {
      line.inspectedQuantity = line.arrivedQuantity
      storeQuantity(arrival, line, line.arrivedQuantity)
    }
    storeGoods(arrival)
  }

  /**
   * Orders the inspection of a line. Accepted goods go into stock. If the inspection is deleted, the goods can be sent to
   * inspection again.
   */
  function inspect(user: Person, arrival: Arrival, line: ArrivalLine, batchNum: number) {
    const { arrivalNo, vendorCode } = arrival
    const { materialNo, storageCode: warehouseCode, enteredFields } = line
    const supplierName = vendorOf(vendorCode)?.vendorName ?? ''
    const batchNo = enteredFields.batchNo || arrivalNo
    const previousInspection = line.inspection
    function onSettled(accepted?: number) {
      if (accepted === undefined) {
        Object.assign(line, { inspectedQuantity: round(line.inspectedQuantity - batchNum), inspection: previousInspection })
        return
      }
      line.rejectedQuantity = round(line.rejectedQuantity + batchNum - accepted)
      storeQuantity(arrival, line, accepted)
    }
    if (hasNewerInspections(user)) {
      const origin = { standardType: 'IQC', arrivalDocNo: arrivalNo, productBatch: batchNo, supplierName, warehouseCode }
      const inspection = inspections.orderNewer(user, materialNo, { ...origin, batchNum, onSettled })
      line.inspection = { number: inspection.inspDocNo, outcome: () => outcomes[inspection.inspResult ?? ''] ?? '' }
    } else {
      const origin = { arrivalBillNo: arrivalNo, batchNo, supplierCodeStr: supplierName }
      const task = inspections.order(user, 1, materialNo, { ...origin, batchNum, onSettled })
      line.inspection = { number: task.checkoutCode, outcome: () => task.checkoutResult }
    }
    line.inspectedQuantity = round(line.inspectedQuantity + batchNum)
  }

  return {
    all: arrivals,
    add,
    remove: (arrival: Arrival) => void arrivals.splice(arrivals.indexOf(arrival), 1),
    addOrderLines,
    update,
    openOf,
    /** Quantity of an order line that was put into stock. */
    storedOf: (source: OrderLine) => round(source.arrivedEarlier + sumOf(deliveredOf(source), ({ line }) => line.storedQuantity)),
    quantityOf,
    toInspect,
    storeGoods,
    storeAtOnce,
    inspect,
    findArrival: (id: string) => arrivals.find(arrival => arrival.id === id),
    byNumber: (arrivalNo: string) => arrivals.find(arrival => arrival.arrivalNo === arrivalNo),
    isWhollyInspected: (arrival: Arrival) =>
      arrival.lines.length > 0 &&
      arrival.lines.every(
        ({ materialNo, inspectedQuantity, arrivedQuantity }) =>
          !needsInspection(materialNo) || inspectedQuantity >= arrivedQuantity,
      ),
  }
}
