import type { Ids } from '../ids'
import { timeText } from '../records'
import { materialOf } from '../warehouse/materials'

export const purchaseTypes = { NORMAL: '普通采购', OUTSOURCE: '委外采购', URGENT: '紧急采购' }

/** In main units, whatever the unit in which it was ordered. */
export interface OrderLine {
  id: string
  order: Order
  rowIndex: number
  materialNo: string
  quantity: number
  /** What had arrived before the arrivals that the app knows, and what of it went back. */
  earlier: number
  returned: number
  unit: { code: string; name: string; coefficient: number }
  confirm: 'Y' | 'N'
  urgent: 'Y' | 'N'
  storageCode: string
  planArrivalDate: string
  price: number
  /** By how many percent more may come than was ordered. */
  overChargeRate: number
  remark: string
  /** What else was written about it. */
  entered?: object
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

/** What vendors ask for a unit; they do not sell everything. */
export const prices: Record<string, Record<string, number>> = {
  'GYS-01': { 'M-2001': 0.35, 'M-2004': 880, 'M-2002': 12.5 },
  'GYS-02': { 'M-1001': 5.62, 'M-1002': 21.4 },
  'GYS-03': { 'M-2002': 11.8, 'M-2003': 1260 },
  'GYS-04': { 'M-1003': 13.05, 'M-1004': 24.9, 'M-2001': 0.4 },
}

/** Of bearings, as large as those in the warehouse. */
const boxes = { code: 'BOX', name: '箱', coefficient: 1 / materialOf('M-2002')!.coefficient }
type SeedLine = [materialNo: string, quantity: number, more?: Partial<OrderLine>]
type Seed = [status: string, vendorCode: string, lines: SeedLine[], more?: Partial<Order>]

const seeds: Seed[] = [
  [
    'purchaseing',
    'GYS-01',
    [
      ['M-2001', 500, { earlier: 120, urgent: 'Y' }],
      ['M-2004', 6, { remark: '到货请附合格证' }],
      ['M-2002', 600, { unit: boxes, overChargeRate: 10 }],
    ],
  ],
  [
    'purchaseing',
    'GYS-02',
    [
      ['M-1001', 260.5, { earlier: 60.25, overChargeRate: 5 }],
      ['M-1002', 80],
    ],
  ],
  [
    'purchaseing',
    'GYS-03',
    [
      ['M-2002', 80, { earlier: 30, returned: 5 }],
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
  ['finish', 'GYS-02', [['M-1001', 40, { earlier: 40 }]]],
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
    earlier: 0,
    returned: 0,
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
    order.lines = lines.map(([materialNo, quantity, own], index) =>
      // Confirming names it as the `detailId`.
      lineOf(order, index, { id: newId('detail'), materialNo, quantity, planArrivalDate, ...own }),
    )
    return order
  })
}
