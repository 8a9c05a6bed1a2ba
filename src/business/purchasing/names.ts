// Names for display. Services may omit the name of a code; the code is shown then.

/** Purchasing group. */
export const groupName = (order: { purchugGroupName?: string; purchugGroupCode?: string }) =>
  order.purchugGroupName || order.purchugGroupCode

/** Batch number, with the number of the furnace batch if there is one. */
export const batchName = ({ batchNo, stoveBatchNo }: { batchNo?: string; stoveBatchNo?: string }) =>
  [batchNo, stoveBatchNo].filter(Boolean).join(' / ')

export const mainUnit = (material: { unitName?: string; unitCode?: string }) => material.unitName || material.unitCode
/** Unit in which a material is purchased. */
export const purchaseUnit = (material: { convertOrderUnitName?: string; convertOrderUnitCode?: string }) =>
  material.convertOrderUnitName || material.convertOrderUnitCode
export const auxiliaryUnit = (material: { auxiliaryUnitName?: string; auxiliaryUnitCode?: string }) =>
  material.auxiliaryUnitName || material.auxiliaryUnitCode
