/*
 * Shows what was reported for a task, which of those batches have a check, and what material was
 * returned, and prints the labels for them. The lists filter the shared reports and returned
 * batches by task code, map them to rows and page the result. The print services first look for
 * the requested document in the same data and refuse if it is not there.
 */
import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { ReportedBatch } from '../../production/reports'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { printed } from '../files'

interface BatchQuery {
  productionOrderCode: string
  pageNo?: number
  pageSize?: number
}
/** Parameters of the print services. */
interface PrintParameters {
  /**
   * Its meaning depends on the service: one or more reported batches separated by commas, a single
   * check, or a single returned batch.
   */
  id?: string
  /**
   * Record ids separated by commas, in the same order as the batch ids in id.
   */
  recordId?: string
  proCode?: string
  isRemote?: string
}

function recordView({ id, recordId, task, line, quantity, batchNo }: ReportedBatch) {
  // The names come from the reported product, which can be a by-product and need not be the
  // product of the order. Its code must belong to a known material.
  const { modelName, modelSpec, unitName, auxiliaryUnitName } = materialOf(line.productCode)!
  return {
    id,
    recordId,
    batchNo,
    matCode: line.productCode,
    matName: modelName,
    matSpec: modelSpec,
    itemType: line.itemType ?? '',
    orderLine: line.orderLine,
    mainQuantity: quantity,
    mainQuantityName: unitName,
    secondQuantity: line.secondQuantity,
    secondQuantityName: line.secondQuantityName || auxiliaryUnitName,
    processCode: task.process.processCode,
  }
}

/**
 * Call it only for batches that have a check, since check is asserted. The service for the check
 * page filters out the others first.
 */
function checkView({ task, line, quantity, check }: ReportedBatch) {
  const { modelName, modelSpec, unitName, auxiliaryUnitName } = materialOf(line.productCode)!
  return {
    id: check!.id,
    checkTaskNo: check!.number,
    materialCode: line.productCode,
    materialName: modelName,
    materialSpec: modelSpec,
    orderLine: line.orderLine,
    checkNum: quantity,
    checkUnit: unitName,
    checkSecondNum: line.secondQuantity,
    checkSecondUnit: line.secondQuantityName || auxiliaryUnitName,
    processCode: task.process.processCode,
  }
}

/** Reported and returned batches of a task, and their labels. */
export const reportedBatches: Trade = ({ production: { reports, feeding } }) => {
  const batchesOfTask = ({ productionOrderCode }: BatchQuery) =>
    reports.all.filter(({ task }) => task.code === productionOrderCode)
  const documentNotFound = () => refuse(400, '单据不存在')
  /** Prints a label. Fails unless each batch belongs to the given record and task. */
  function printLabel(query: PrintParameters) {
    // Without a recordId the list is empty, so no batch can match and the label is refused.
    const records = query.recordId?.split(',') ?? []
    // Pairs the lists by position: with id "a,b" and recordId "r1,r2", batch a must belong to r1
    // and batch b to r2. Swapping the record ids makes the check fail, even though both records
    // exist.
    const isReported = (id: string, at: number) =>
      reports.all.some(
        reportedBatch =>
          reportedBatch.id === id && reportedBatch.recordId === records[at] && reportedBatch.task.code === query.proCode,
      )
    // A missing id makes the chain undefined, which counts as not found. One wrong pair is enough
    // to refuse the whole print.
    return query.id?.split(',').every(isReported) ? printed(query) : documentNotFound()
  }

  return {
    'me/kzrMeWorkOrderOperateRecord/queryRepRecordPage': (query: BatchQuery) =>
      pageOf(batchesOfTask(query).map(recordView), query),
    'me/kzrMeWorkOrderOperateRecord/queryTaskCheckPage': (query: BatchQuery) =>
      pageOf(
        batchesOfTask(query)
          .filter(({ check }) => check)
          .map(checkView),
        query,
      ),
    'me/kzrMeInputMaterial/queryReturnPage': (query: BatchQuery) => {
      // Returned batches hold the code of their task and not the task itself, unlike the reported
      // ones.
      const matchingBatches = feeding.returnedBatches.filter(({ taskCode }) => taskCode === query.productionOrderCode)
      const rows = matchingBatches.map(({ id, materialNo, batchNo }) => {
        const { modelName, modelSpec, unitName } = materialOf(materialNo)!
        return { id, batch: batchNo, itemCode: materialNo, itemName: modelName, itemSpec: modelSpec, unit: unitName }
      })
      return pageOf(rows, query)
    },
    'kzrMePrinter/repRecordPrinter': printLabel,
    'kzrMePrinter/repRecordMergePrinter': printLabel,
    'kzrMePrinter/printAllTask': (query: PrintParameters) =>
      reports.all.some(({ check }) => check?.id === query.id) ? printed(query) : documentNotFound(),
    'kzrMePrinter/printReturnMaterial': (query: PrintParameters) =>
      feeding.returnedBatches.some(({ id }) => id === query.id) ? printed(query) : documentNotFound(),
  }
}
