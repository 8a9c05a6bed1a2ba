/** What lies in stock changes with each document that somebody books, also while others are written. */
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
