/**
 * Fields with stock quantities. Any booked document changes them, so forms do not report new values as changes by a colleague.
 */
export const stockFigures = [
  'stockQuantity',
  'auxiliaryStockQuantity',
  'availableQuantity',
  'stockAvailableQuantity',
  'reservedQuantity',
  'reserveQuantity',
  'availableQty',
  'realtimeQty',
  'availableStockQty',
  'realtimeStockQty',
]
