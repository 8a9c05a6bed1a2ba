// Services may leave out the name of what a code stands for.

/** The buyers who order something. */
export const groupName = (ordered: { purchugGroupName?: string; purchugGroupCode?: string }) =>
  ordered.purchugGroupName || ordered.purchugGroupCode

/** Which of several batches it is, and from which furnace. */
export const batchName = ({ batchNo, stoveBatchNo }: { batchNo?: string; stoveBatchNo?: string }) =>
  [batchNo, stoveBatchNo].filter(Boolean).join(' / ')

export const mainUnit = (counted: { unitName?: string; unitCode?: string }) => counted.unitName || counted.unitCode
/** The unit in which it is bought. */
export const purchaseUnit = (bought: { convertOrderUnitName?: string; convertOrderUnitCode?: string }) =>
  bought.convertOrderUnitName || bought.convertOrderUnitCode
export const auxiliaryUnit = (counted: { auxiliaryUnitName?: string; auxiliaryUnitCode?: string }) =>
  counted.auxiliaryUnitName || counted.auxiliaryUnitCode
