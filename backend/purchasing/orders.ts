import type { Ids } from '../ids'
import { timeText } from '../records'
import { materialOf } from '../warehouse/materials'

export const purchaseTypes = { NORMAL: '普通采购', OUTSOURCE: '委外采购', URGENT: '紧急采购' }

/** A line of a purchase order. Quantities are in main units, whatever the unit of the order. */
export interface OrderLine {
  id: string
  order: Order
  rowIndex: number
  materialNo: string
  quantity: number
  /** Quantity that arrived before all known arrivals, and quantity that was returned. */
  arrivedEarlier: number
  returnedQuantity: number
  unit: { code: string; name: string; coefficient: number }
  confirm: 'Y' | 'N'
  urgent: 'Y' | 'N'
  storageCode: string
  planArrivalDate: string
  price: number
  /** Percentage by which deliveries may exceed the ordered quantity. */
  overChargeRate: number
  remark: string
  /** All fields as they were entered in the order form. */
  enteredFields?: object
}

export interface Order {
  id: string
  orderNo: string
  status: string
  segment3: string
  vendorCode: string
  orderDate: string
  lines: OrderLine[]
  head?: object
}

export const orderStatuses: Record<string, string> = {
  newing: '新建',
  checking: '审核中',
  purchaseing: '采购中',
  finish: '已完成',
  nullify: '已作废',
}

/** Unit prices by vendor and material. Each vendor sells only some materials. */
export const prices: Record<string, Record<string, number>> = {
  'GYS-01': { 'M-2001': 0.35, 'M-2004': 880, 'M-2002': 12.5 },
  'GYS-02': { 'M-1001': 5.62, 'M-1002': 21.4 },
  'GYS-03': { 'M-2002': 11.8, 'M-2003': 1260 },
  'GYS-04': { 'M-1003': 13.05, 'M-1004': 24.9, 'M-2001': 0.4 },
}

/** Boxes of bearings, with as many pieces as the boxes in the warehouse. */
const boxes = { code: 'BOX', name: '箱', coefficient: 1 / materialOf('M-2002')!.coefficient }
type SeedLine = [materialNo: string, quantity: number, more?: Partial<OrderLine>]
type Seed = [status: string, vendorCode: string, lines: SeedLine[], more?: Partial<Order>]

const seeds: Seed[] = [
  [
    'purchaseing',
    'GYS-01',
    [
      ['M-2001', 500, { arrivedEarlier: 120, urgent: 'Y' }],
      ['M-2004', 6, { remark: '到货请附合格证' }],
      ['M-2002', 600, { unit: boxes, overChargeRate: 10 }],
    ],
  ],
  [
    'purchaseing',
    'GYS-02',
    [
      ['M-1001', 260.5, { arrivedEarlier: 60.25, overChargeRate: 5 }],
      ['M-1002', 80],
    ],
  ],
  [
    'purchaseing',
    'GYS-03',
    [
      ['M-2002', 80, { arrivedEarlier: 30, returnedQuantity: 5 }],
      ['M-2003', 3],
    ],
  ],
  [
    'purchaseing',
    'GYS-04',
    [
      ['M-1003', 100],
      ['M-1004', 50, { confirm: 'N' }],
    ],
  ],
  [
    'purchaseing',
    'GYS-01',
    [
      ['M-2001', 1000, { confirm: 'N' }],
      ['M-2004', 4, { confirm: 'N' }],
    ],
  ],
  ['purchaseing', 'GYS-01', [['M-2002', 40]], { segment3: 'URGENT' }],
  ['finish', 'GYS-02', [['M-1001', 40, { arrivedEarlier: 40 }]]],
  ['checking', 'GYS-03', [['M-2003', 2, { confirm: 'N' }]]],
  [
    'checking',
    'GYS-04',
    [
      ['M-1003', 75.5, { confirm: 'N' }],
      ['M-1004', 20, { confirm: 'N' }],
    ],
  ],
  ['checking', 'GYS-01', [['M-2001', 2000, { confirm: 'N' }]], { segment3: 'URGENT' }],
  ...Array.from({ length: 4 }, (_, at): Seed => ['checking', 'GYS-02', [['M-1002', 15 + at, { confirm: 'N' }]]]),
  ['newing', 'GYS-02', [['M-1001', 30, { confirm: 'N' }]]],
]

type NewLine = Partial<OrderLine> & Pick<OrderLine, 'id' | 'materialNo' | 'quantity'>

export function lineOf(order: Order, index: number, line: NewLine): OrderLine {
  const { unitName } = materialOf(line.materialNo)!
  return {
    order,
    rowIndex: (index + 1) * 10,
    arrivedEarlier: 0,
    returnedQuantity: 0,
    unit: { code: unitName, name: unitName, coefficient: 1 },
    confirm: 'Y',
    urgent: 'N',
    storageCode: 'W101',
    planArrivalDate: timeText(-48).slice(0, 10),
    price: prices[order.vendorCode][line.materialNo] ?? 10,
    overChargeRate: 0,
    remark: '',
    ...line,
  }
}

export function createOrders({ newId, newNumber }: Ids): Order[] {
  return seeds.map(([status, vendorCode, lines, more], at) => {
    const order: Order = {
      id: newId('purchaseOrder'),
      orderNo: newNumber('CD'),
      status,
      segment3: 'NORMAL',
      vendorCode,
      orderDate: timeText(24 * (at + 1)).slice(0, 10),
      lines: [],
      ...more,
    }
    const planArrivalDate = timeText(-24 * (at + 2)).slice(0, 10)
    order.lines = lines.map(([materialNo, quantity, overrides], index) =>
      // The confirmation refers to a line by its `detailId`, hence the kind of id.
      lineOf(order, index, { id: newId('detail'), materialNo, quantity, planArrivalDate, ...overrides }),
    )
    return order
  })
}
