/*
 * Builds the views that the choice lists and the request services share. `needsOf` compares what a
 * task needs with what has been requested, and `lineView` uses it to add demand and progress to a
 * stored line. `itemView` describes a material through its stock records, while `headView` covers
 * the request without its lines. Nothing is cached: the figures are worked out from the stores of
 * the given factory on each call.
 */
import type { Factory } from '../../factory'
import { workshopName, type MaterialRequest, type RequestLine } from '../../production/requests'
import type { ProductionTask } from '../../production/tasks'
import { itemUnits, materialOf } from '../../warehouse/materials'
import { labelFields, placeFields } from '../../warehouse/places'
import { round, sumOf } from '../../warehouse/quantities'
import { auxiliary, type StockRecord } from '../../warehouse/stock'

/**
 * The keys are the values that `requests.statusOf` is looked up with in `headView`.
 */
const statusNames: Record<string, string> = { draft: '草稿', todo: '待出库', partial: '部分出库', done: '已完成' }
const typeNames: Record<string, string> = { quotaPick: '定额领料', billPick: '按单领料', lineEdgePick: '线边领料', 5: '标签领料' }

/** Loss rates of materials, in percent. */
const losses: Record<string, number> = { 'M-2001': 5 }

/** Converts material requests into the records of the services. */
export function requestViews({ stock, keyOf, production: { requests, tasks, feeding } }: Factory) {
  // The material number must exist, because the result of `materialOf` is used without a check.
  const itemFields = (materialNo: string) => {
    const material = materialOf(materialNo)!
    const { modelName, modelSpec } = material
    return {
      itemCode: materialNo,
      itemName: modelName,
      itemDesc: modelSpec,
      itemSpec: modelSpec,
      ...itemUnits(material),
    }
  }
  const stockOf = (records: StockRecord[]) => ({
    availableStockQty: sumOf(records, stock.available),
    realtimeStockQty: sumOf(records, ({ quantity }) => quantity),
  })
  /** A material with its stock, and the first place where it is stored. */
  const itemView = (records: StockRecord[]) => ({
    ...itemFields(records[0].materialNo),
    ...labelFields(placeFields(records[0])),
    ...stockOf(records),
    id: keyOf('itemStock', records[0].id),
  })
  // The result can be empty. `itemView` needs at least one record, since it reads the first one
  // for material and place.
  const stockRecordsOf = (materialNo: string) => stock.records.filter(record => record.materialNo === materialNo)

  /** Material needs of a task: for one product, and for all including losses. */
  const needsOf = (task: ProductionTask) =>
    feeding.linesOf(task, 'bomInputMaterial').map(({ materialNo, neededQuantity }) => {
      // Materials without an entry have no loss. For 'M-2001', a need of 200 becomes a demand of
      // 210, while `unitUsage` stays free of the loss: 200 for 100 products is 2.
      const lossRate = losses[materialNo] ?? 0
      return {
        materialNo,
        lossRate,
        unitUsage: neededQuantity / task.neededQuantity,
        demandQty: round(neededQuantity * (1 + lossRate / 100)),
        // Counts submitted requests, so that a task cannot request its material twice.
        commitQty: requests.submittedFor(task.code, materialNo),
      }
    })

  function headView(request: MaterialRequest) {
    const { id, requestNo, pickType, documentDate, body, factoryCode, workshopCode } = request
    // The status is asked from the store for each view, and written after the spread of `body` so
    // that an entered value cannot replace it.
    const status = requests.statusOf(request)
    return {
      ...body,
      id,
      stockOutApplyNo: requestNo,
      status,
      statusName: statusNames[status],
      pickType,
      pickTypeName: typeNames[pickType],
      documentDate,
      factoryCode,
      factoryName: placeFields({ factoryCode }).factoryName,
      workshopCode,
      workshopName: workshopName(workshopCode),
    }
  }

  function lineView({ id, materialNo, quantity, taskCode, body, issueLine }: RequestLine, factoryCode: string) {
    const { availableStockQty, realtimeStockQty } = stockOf(stockRecordsOf(materialNo))
    const { auxiliaryCode, auxiliaryName, ...item } = itemFields(materialNo)
    const task = tasks.byCode(taskCode)
    // A line without a known task has no need, so its demand stays undefined and its base usage
    // falls back to 1.
    const need = task && needsOf(task).find(taskNeed => taskNeed.materialNo === materialNo)
    // With a task, the issued quantity is that of the task and material together. Without one, it
    // is that of the line's own issue line.
    const issuedQty = taskCode ? requests.issuedFor(taskCode, materialNo) : issueLine?.issuedQuantity
    // Once the line has an issue line, progress means issued material. Before that, it means the
    // quantity the task has requested. A line with neither counts as 0.
    const commitQty = (issueLine ? issuedQty : need?.commitQty) ?? 0
    const demandQty = need?.demandQty
    const place = placeFields({ ...body, factoryCode })
    // `baseUsage` stands before `body`, so an entered value wins. The fields after `body` replace
    // entered ones. A quantity of 0 is sent as null.
    return {
      baseUsage: need?.unitUsage ?? 1,
      ...body,
      ...item,
      ...place,
      id,
      unit: item.unitCode,
      auxiliaryUnit: auxiliaryCode,
      auxiliaryUnitName: auxiliaryName,
      applyPickQty: quantity || null,
      demandQty,
      commitQty,
      subDemandQty: demandQty && auxiliary(materialOf(materialNo)!, demandQty),
      subCommitQty: auxiliary(materialOf(materialNo)!, commitQty),
      availableQty: availableStockQty,
      realtimeQty: realtimeStockQty,
      warehouseDetail: [place.warehouseName, place.shelfAreaName, place.shelfName].filter(Boolean).join('/'),
      taskId: taskCode,
      orderCode: task?.order.orderCode,
    }
  }

  return { itemFields, itemView, stockRecordsOf, needsOf, headView, lineView }
}
