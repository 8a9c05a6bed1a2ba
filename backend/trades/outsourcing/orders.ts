/*
 * Supplies the starting outsourcing orders and the lookup tables that go with them. Compact
 * `seeds` rows give a status, product, process and quantity, and `firstOrders` expands them into
 * complete orders, looking up names and filling in defaults before a row's own extras are applied.
 * Processes and vendors are referred to by position in their arrays, both here and in the task
 * seeds, so the order of those arrays matters. Importing the module already calls `materialOf` and
 * `timeText` for the issue and receipt lines, while the other dates are computed when
 * `firstOrders` is called.
 */
import type { IssueLine, ReceiptLine } from '@/pages/arvelin/outsourcing/records'
import { timeText } from '../../records'
import { materialOf } from '../../warehouse/materials'

/** An order to a vendor for one process on a product. */
export interface Order {
  workOrderId: string
  outsourceWorkNo: string
  /**
   * A key of `statusNames`, kept as text.
   */
  receiptStatus: string
  productCode: string
  productName: string
  operationNo: string
  operationName: string
  outsourceMaterialCode: string
  outsourceMaterialName: string
  processType: string
  byPacket: number
  /**
   * Number or text, so convert it with `Number` before calculating.
   */
  outsourceNum: number | string
  outsourceSupplierNo: string
  outsourceSupplier: string
  receiptDate: string
  outsourceDeliveryDate: string
  preparedByUserId: string
  preparedByUserName: string
  remark: string
  issues: IssueLine[]
  receipts: ReceiptLine[]
}

/**
 * The keys are written as numbers but stored as strings, so a status such as '4' finds its name
 * directly. A code that is not listed gives undefined, although the type promises a string.
 */
export const statusNames: Record<string, string> = {
  1: '新建',
  2: '已取消',
  3: '待审核',
  4: '待发料',
  5: '发料中',
  6: '待收料',
  7: '部分收料',
  8: '已完成',
  999: '部分发料',
}

/** Outsourced processes, with the share of material that is lost in each. */
export const processes = [
  { processCode: 'P10', processName: '表面喷涂', lossRate: 0.05 },
  { processCode: 'P20', processName: '热处理', lossRate: 0.02 },
  { processCode: 'P30', processName: '镀锌', lossRate: 0.05 },
  { processCode: 'P40', processName: '激光切割', lossRate: 0.1 },
]

/**
 * Task seeds pick a vendor by its index, and `firstOrders` deals vendors out in turn. Add new ones
 * at the end, and expect the vendors of the starting orders to shift when the length changes.
 */
export const vendors = [
  { value: 'V-001', label: '宏达表面处理有限公司' },
  { value: 'V-002', label: '江南热处理厂' },
  { value: 'V-003', label: '鑫源精密加工有限公司' },
  { value: 'V-004', label: '东海金属制品（苏州）有限责任公司' },
]

/** Materials of the products. Other products are sent out as they are. */
export const boms: Record<string, string[]> = { 'M-3001': ['M-1001', 'M-2004'], 'M-3002': ['M-1002', 'M-2001'] }

/**
 * `process` is an index into `processes`, not a process code: 3 means P40. `more` replaces default
 * fields of the finished order.
 */
type Seed = [receiptStatus: string, product: string, process: number, quantity: number, more?: Partial<Order>]

/**
 * Builds an issue line for a material that must exist, since an unknown code fails on `modelName`.
 * `more` is spread last, so it can add fields or replace defaults, as the row with `sendType: 2`
 * does.
 */
const issue = (code: string, sendNumApply: number, more: IssueLine = {}): IssueLine => ({
  outsourceMaterialCode: code,
  outsourceMaterialName: materialOf(code)!.modelName,
  sendType: 1,
  sendNumApply,
  submitTime: timeText(50),
  ...more,
})

/**
 * A row's position decides its order's id, number, vendor and receipt date, so inserting a row in
 * the middle renumbers those after it. Quantities have to agree within a row: an issue of 100 with
 * a `lossRatio` of 5 expects 95 back, and the row that received 120 of 300 has status 7, partly
 * received.
 */
const seeds: Seed[] = [
  ['1', 'M-3002', 0, 60],
  ['3', 'M-3001', 0, 4],
  ['4', 'M-3002', 0, 100],
  ['4', 'M-1001', 3, 200, { byPacket: 1 }],
  ['4', 'M-1002', 2, 150, { processType: '2' }],
  ['999', 'M-3002', 2, 80, { issues: [issue('M-1002', 30)] }],
  ['5', 'M-2001', 1, 500, { issues: [issue('M-2001', 500)] }],
  ['6', 'M-2002', 1, 100, { issues: [issue('M-2002', 100, { sendType: 2, remark: '急件' })] }],
  ['6', 'M-1002', 2, 100, { processType: '2', issues: [issue('M-1002', 100, { lossRatio: 5, expectReceiveNum: 95 })] }],
  [
    '7',
    'M-2001',
    2,
    300,
    {
      issues: [issue('M-2001', 300)],
      receipts: [
        {
          outsourceMaterialName: materialOf('M-2001')!.modelName,
          batchNo: 'W2612001',
          receiveNumApply: 120,
          receivePrice: 0.35,
          factoryName: '第一工厂',
          warehouseName: '原料仓',
          needCheckout: 1,
          submitTime: timeText(20),
        },
      ],
    },
  ],
  ['8', 'M-1001', 3, 50],
  ['2', 'M-3001', 0, 2],
  [
    '7',
    'M-1002',
    0,
    100,
    {
      processType: '2',
      byPacket: 1,
      issues: [issue('M-1002', 25)],
      receipts: [
        {
          outsourceMaterialName: materialOf('M-1002')!.modelName,
          batchNo: 'W2612002',
          receiveNumApply: 10,
          grammage: 250,
          unitNum: 40,
          receivePrice: 2,
          factoryName: '第一工厂',
          warehouseName: '原料仓',
          needCheckout: 0,
          submitTime: timeText(5),
        },
      ],
    },
  ],
]

/** Orders in every state. */
export const firstOrders = (): Order[] =>
  seeds.map(([receiptStatus, product, process, outsourceNum, more], index) => {
    // The product must be a known material, because a failed lookup cannot be destructured.
    const { modelName } = materialOf(product)!
    // The remainder wraps round the vendor list: with four vendors, index 5 gives 1, which is
    // V-002.
    const vendor = vendors[index % vendors.length]
    // The defaults come first and `more` last, so that a row can override them. The fourth row,
    // index 3, becomes `outsourcing-4` with number WW26120004, process P40 and vendor V-004, and
    // its `byPacket: 1` replaces the 0.
    return {
      workOrderId: `outsourcing-${index + 1}`,
      outsourceWorkNo: `WW2612${String(index + 1).padStart(4, '0')}`,
      receiptStatus,
      productCode: product,
      productName: modelName,
      operationNo: processes[process].processCode,
      operationName: processes[process].processName,
      outsourceMaterialCode: product,
      outsourceMaterialName: modelName,
      processType: '0',
      byPacket: 0,
      outsourceNum,
      outsourceSupplierNo: vendor.value,
      outsourceSupplier: vendor.label,
      receiptDate: timeText(24 * (index + 1)).slice(0, 10),
      outsourceDeliveryDate: timeText(-24 * 7).slice(0, 10),
      preparedByUserId: 'user-arvelin',
      preparedByUserName: '林晓梅',
      remark: '',
      issues: [],
      receipts: [],
      ...more,
    }
  })
