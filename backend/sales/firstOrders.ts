import type { FirstLine } from './lines'

export interface FirstOrder {
  omOrder: string
  omState: string
  custCode: string
  lines: FirstLine[]
  taxRate?: number
  /** Who decides about the order: the user, or a colleague. `passed`: the user has already approved it. */
  approval?: 'byUser' | 'byOther' | 'passed'
  /** Only the creator may return the order to draft. */
  ownOnly?: true
  writtenBy?: string
  /** The order has a drawing and a contract attached. */
  hasFiles?: true
}

/** Newest first. Orders in production (state "4") are also used by purchasing and work orders. */
export const firstOrders: FirstOrder[] = [
  {
    omOrder: 'XS2612044',
    omState: '1',
    custCode: 'KH-001',
    lines: [
      { code: 'M-3002', quantity: 60, discount: 0.95, deliveredQuantity: 20 },
      { code: 'M-2001', quantity: 40, unitCode: 'BOX', remark: '随支架一起发货' },
      { code: 'M-2001', quantity: 5, unitCode: 'BOX', isGift: true },
    ],
    hasFiles: true,
  },
  {
    omOrder: 'XS2612043',
    omState: '0',
    custCode: 'KH-001',
    lines: [
      { code: 'M-2002', quantity: 24 },
      { code: 'M-3002', quantity: 12 },
    ],
  },
  { omOrder: 'XS2612042', omState: '0', custCode: 'KH-003', lines: [{ code: 'M-2004', quantity: 2 }] },
  { omOrder: 'XS2612040', omState: '2', custCode: 'KH-001', lines: [{ code: 'M-2003', quantity: 4 }], approval: 'byOther' },
  {
    omOrder: 'XS2612036',
    omState: '2',
    custCode: 'KH-002',
    lines: [
      { code: 'M-3001', quantity: 2 },
      { code: 'M-2002', quantity: 10, unitCode: 'BOX' },
    ],
  },
  {
    omOrder: 'XS2612031',
    omState: '2',
    custCode: 'KH-002',
    lines: [
      { code: 'M-2001', quantity: 25, unitCode: 'BOX' },
      { code: 'M-3002', quantity: 30, discount: 0.9 },
    ],
    approval: 'byUser',
    hasFiles: true,
    writtenBy: 'dengwei',
  },
  { omOrder: 'XS2612027', omState: '3', custCode: 'KH-004', lines: [{ code: 'M-4003', quantity: 150 }], taxRate: 0 },
  {
    omOrder: 'XS2612018',
    omState: '1',
    custCode: 'KH-003',
    lines: [{ code: 'M-3001', quantity: 12, deliveredQuantity: 3 }],
    approval: 'passed',
    writtenBy: 'dengwei',
  },
  {
    omOrder: 'XS2612015',
    omState: '5',
    custCode: 'KH-005',
    lines: [{ code: 'M-3002', quantity: 80, deliveredQuantity: 80 }],
    taxRate: 0,
  },
  { omOrder: 'XS2612009', omState: '6', custCode: 'KH-001', lines: [{ code: 'M-4010', quantity: 20 }] },
  {
    omOrder: 'SO2612007',
    omState: '4',
    custCode: 'KH-002',
    lines: [{ code: 'M-3001', quantity: 8, deliveredQuantity: 3 }],
    ownOnly: true,
    writtenBy: 'hanxue',
  },
  {
    omOrder: 'SO2612001',
    omState: '4',
    custCode: 'KH-001',
    lines: [
      { code: 'M-3002', quantity: 120 },
      { code: 'M-2001', quantity: 3, unitCode: 'BOX', deliveredQuantity: 36 },
    ],
  },
  // More orders, to fill a second page of the list.
  ...Array.from({ length: 14 }, (_, at): FirstOrder => ({
    omOrder: `XS2611${String(114 - at).padStart(3, '0')}`,
    omState: at % 3 ? '5' : '1',
    custCode: `KH-00${(at % 3) + 1}`,
    lines: [{ code: `M-40${11 + at}`, quantity: 10 + at * 5, deliveredQuantity: at % 3 ? 10 + at * 5 : 0 }],
  })),
]
