import { refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { Reported } from '../../production/reports'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { printed } from '../files'

interface Asked {
  productionOrderCode: string
  pageNo?: number
  pageSize?: number
}
/** What the print services are told of a document. */
interface Printed {
  id?: string
  recordId?: string
  proCode?: string
  isRemote?: string
}

function recordView({ id, recordId, task, line, quantity, batchNo }: Reported) {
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

function checkView({ task, line, quantity, check }: Reported) {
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

/** What was reported and what came back, to be found again and to be labelled. */
export const reportedBatches: Trade = ({ production: { reports, feeding } }) => {
  const ofTask = ({ productionOrderCode }: Asked) => reports.all.filter(({ task }) => task.code === productionOrderCode)
  const unknown = () => refuse(400, '单据不存在')
  /** Draws a label of batches only where each of them was reported with that record of that task. */
  function label(asked: Printed) {
    const records = asked.recordId?.split(',') ?? []
    const isReported = (id: string, at: number) =>
      reports.all.some(known => known.id === id && known.recordId === records[at] && known.task.code === asked.proCode)
    return asked.id?.split(',').every(isReported) ? printed(asked) : unknown()
  }

  return {
    'me/kzrMeWorkOrderOperateRecord/queryRepRecordPage': (asked: Asked) => pageOf(ofTask(asked).map(recordView), asked),
    'me/kzrMeWorkOrderOperateRecord/queryTaskCheckPage': (asked: Asked) =>
      pageOf(
        ofTask(asked)
          .filter(({ check }) => check)
          .map(checkView),
        asked,
      ),
    'me/kzrMeInputMaterial/queryReturnPage': (asked: Asked) => {
      const found = feeding.returned.filter(({ taskCode }) => taskCode === asked.productionOrderCode)
      const rows = found.map(({ id, materialNo, batchNo }) => {
        const { modelName, modelSpec, unitName } = materialOf(materialNo)!
        return { id, batch: batchNo, itemCode: materialNo, itemName: modelName, itemSpec: modelSpec, unit: unitName }
      })
      return pageOf(rows, asked)
    },
    'kzrMePrinter/repRecordPrinter': label,
    'kzrMePrinter/repRecordMergePrinter': label,
    'kzrMePrinter/printAllTask': (asked: Printed) =>
      reports.all.some(({ check }) => check?.id === asked.id) ? printed(asked) : unknown(),
    'kzrMePrinter/printReturnMaterial': (asked: Printed) =>
      feeding.returned.some(({ id }) => id === asked.id) ? printed(asked) : unknown(),
  }
}
