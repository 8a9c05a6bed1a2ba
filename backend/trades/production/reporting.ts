/*
 * Supplies the report forms with what they need to fill in (fed batches, reportable products,
 * warehouses, machines, units and workers) and takes the finished report. Most answers are views
 * built on request from the tasks, feeding and reports of the factory. Two services change
 * something: confirm starts a waiting task, and commit hands the lines to reports.report. What is
 * reported there lowers the open quantities that outputOf offers the next time.
 */
import { accountOf } from '../../accounts'
import { refuse } from '../../answers'
import type { Factory, Trade } from '../../factory'
import { colleaguesOf, type Person } from '../../people'
import type { FedBatch } from '../../production/feeding'
import { settingOf, systemOf } from '../../production/processes'
import type { ReportedBatch, ReportedLine } from '../../production/reports'
import type { ProductionTask } from '../../production/tasks'
import { materialOf, materials } from '../../warehouse/materials'
import { factories, placeFields } from '../../warehouse/places'
import { round, sumOf } from '../../warehouse/quantities'
import { taskHandler, type TaskReference } from './tasks'
import { inWorkshops, workerView, workersFor } from './workers'

/** A fed batch as services return it. In quondel the field of the batch number has another name. */
function fedView({ keyOf }: Factory, fedBatch: FedBatch, user: Person) {
  // Names, units and coefficient are looked up by material number, as the fed batch holds only its
  // number and quantities. The material must exist.
  const { unitName, auxiliaryUnitName, coefficient, modelName } = materialOf(fedBatch.materialNo)!
  return {
    id: fedBatch.id,
    [accountOf(user).account === 'quondel' ? 'batchNo' : 'productBatchNo']: fedBatch.batchNo,
    ingredientsBatch: 'PF-1',
    productCode: fedBatch.materialNo,
    productName: modelName,
    sourceWarehouse: placeFields(fedBatch.place).warehouseName,
    sourceWarehouseCode: fedBatch.place.warehouseCode,
    pickQuantity: fedBatch.quantity,
    feedingQuantity: fedBatch.quantity,
    subFeedingQuantity: fedBatch.auxiliaryQuantity,
    unit: unitName,
    subUnit: auxiliaryUnitName,
    coefficient,
    type: '1',
    pickTaskNo: fedBatch.pickTaskNo,
    itemId: keyOf('item', fedBatch.materialNo),
    lineIsImType: '1',
  }
}

/** Needed and fed quantities of a task in one feeding mode, by material. */
export const feedingLines = (factory: Factory, task: ProductionTask, mode: string, user: Person) =>
  factory.production.feeding.linesOf(task, mode).map(({ materialNo, neededQuantity, fedQuantity, batches }) => ({
    productCode: materialNo,
    productName: materialOf(materialNo)!.modelName,
    needQuantity: neededQuantity,
    feedingQuantity: fedQuantity,
    todayInputNum: fedQuantity,
    detailList: batches.map(batch => fedView(factory, batch, user)),
    detailPage: { total: batches.length },
  }))

/** Types of the warehouses for rejects and samples. All others are "good". */
const storageTypes: Record<string, string> = { W105: 'unqualified', W106: 'sample' }
/**
 * Built once from the first factory when the module loads. Codes missing in storageTypes fall back
 * to "good", so a new reject or sample warehouse needs an entry there.
 */
const storages = factories[0].below.map(({ code, name }) => ({
  sgCode: code,
  sgName: name,
  sgType: storageTypes[code] ?? 'good',
}))

/** Products that a task can report. Reports by process also have a by-product. */
export function outputOf(task: ProductionTask, { production }: Factory) {
  const { materialNo } = task.order
  // Describes one product with the quantity still to be reported. The warehouse is preset to W102,
  // for the by-product as well.
  const output = (code: string, totalNum: number, batchNo = '') => {
    const { modelName, modelSpec, unitName, coefficient } = materialOf(code)!
    return {
      matCode: code,
      matName: modelName,
      matSpec: modelSpec,
      unitCode: unitName,
      unitName,
      unitUsage: 1,
      batchNo,
      sgCode: 'W102',
      sgName: '成品仓',
      totalNum,
      orderLine: '10',
      coefficient,
    }
  }
  // Kept at zero or above, because a task can be reported beyond its need: 100 needed and 36.5
  // reported leave 63.5, while 120 reported leave 0 and not -20.
  const openQuantity = Math.max(0, round(task.neededQuantity - task.reportedQuantity))
  const product = output(materialNo, openQuantity, `${task.order.orderCode}-B1`)
  // The by-product has its own reports within the task, so they are picked out by product code
  // before they are summed.
  const byProductReports = production.reports.batchesOf(task).filter(({ line }) => line.productCode === 'M-2002')
  // At most 20 of the by-product are offered per task, whatever the size of the order. After
  // reports of 8 the form gets 12, and after 25 it gets 0.
  const byProduct = output('M-2002', Math.max(0, 20 - sumOf(byProductReports, ({ quantity }) => quantity)))
  // Both steps offer the same product and open quantity. Type "3" marks the last step, and the
  // form sends it back as workStepType in commit.
  const steps = [
    { ...product, workStepId: 'WS1', workStepType: '1', workStepName: '粗磨' },
    { ...product, workStepId: 'WS2', workStepType: '3', workStepName: '精磨入库' },
  ]
  // The keys are the kinds of report form. Only the list for reports by process contains the
  // by-product.
  return {
    materialStockIn: [product],
    processStockIn: [product, byProduct],
    workOrderStockIn: [product],
    // Only grinding (P50) has several work steps.
    workStepInfo: task.process.processCode === 'P50' ? steps : [],
  }
}

/**
 * The answer to a commit, one row per reported batch. A second quantity that is missing or not a
 * number becomes 0, and allTaskId stays undefined if the batch has no check.
 */
const reportedView = ({ id, recordId, task, line, quantity, batchNo, check }: ReportedBatch) => {
  const { modelName, unitName, auxiliaryUnitName } = materialOf(line.productCode)!
  return {
    id,
    recordId,
    typeName: line.itemType ?? '',
    batchNo,
    productName: modelName,
    productCode: line.productCode,
    proBatchNo: line.proBatchNo,
    mainCount: quantity,
    mainUnitName: unitName,
    secondCount: Number(line.secondQuantity) || 0,
    secondUnitName: line.secondQuantityName || auxiliaryUnitName,
    processCode: task.process.processCode,
    allTaskId: check?.id,
  }
}

interface ReportBody extends TaskReference {
  /**
   * "1" means checked. Any other text counts as not checked.
   */
  isChecked: string
  list: ReportedLine[]
  /** "3": the last work step. Only its report puts products into stock. */
  workStepType?: string
}

/** Services that all report forms use. */
export const reporting: Trade = factory => {
  const { production, people } = factory
  const { machines, reports } = production
  const withTask = taskHandler(factory)

  return {
    'me/kzrMeWorkOrderProduction/queryProcessSystem': ({ processCode }: { processCode: string }) => systemOf(processCode),
    'me/kzrMeWorkOrderProduction/queryProcessSetting': ({ processCode }: { processCode: string }) => settingOf(processCode),
    'me/kzrMeInputMaterial/getDetail': withTask(
      (task, query: TaskReference & { pageNo?: string; pageSize?: string }, { user }) => {
        // bremoth loads the batches of each material page by page.
        const { pageNo = 1, pageSize = 1000 } = query
        // Cuts the batches of each line to one page: page 2 with size 10 takes entries 10 to 19.
        // Query values can arrive as text, hence the Number calls. The total in detailPage was
        // counted in feedingLines before the cut, so it still covers all batches of the line.
        const linesOf = (mode: string) =>
          feedingLines(factory, task, mode, user).map(line => ({
            ...line,
            detailList: line.detailList.slice((Number(pageNo) - 1) * Number(pageSize), Number(pageNo) * Number(pageSize)),
          }))
        // The mode of the first fed batch counts as the mode of the task, and is empty as long as
        // nothing was fed. The batches in recordDetailList are not paged.
        return {
          orderFlag: '0',
          readyFlag: '1',
          inputType: task.fedBatches[0]?.mode ?? '',
          workShopCode: task.workshopCode,
          productionOrderCode: task.code,
          recordDetailList: task.fedBatches
            .filter(({ mode }) => mode === 'recordInputMaterial')
            .map(fedBatch => fedView(factory, fedBatch, user)),
          detailList: linesOf('processInputMaterial'),
          bomDetailList: linesOf('bomInputMaterial'),
        }
      },
    ),
    'me/kzrMeInputMaterial/confirm': withTask((task, { type }: TaskReference & { type: string }) => {
      // Only status "0" moves to "1". Repeating the call, or confirming a task that is further on,
      // leaves its status alone.
      if (type === 'confirm' && task.status === '0') task.status = '1'
    }),
    'me/kzrMeInputMaterial/unLook': withTask(() => null),
    'me/kzrMeWorkOrderProduction/getProMaterialByProOrderCode': withTask(task => outputOf(task, factory)),
    'me/kzrMeWorkOrderProduction/getStorageCategoryList': () => storages,
    'me/kzrMeWorkOrderProduction/getDeviceList': () =>
      machines.map(({ deviceCode, deviceName }) => ({ id: deviceCode, itemCode: deviceCode, itemName: deviceName })),
    'me/kzrMeWorkOrderProduction/getUnitsByItemCodes': ({ itemCodes: [code] }: { itemCodes: string[] }) => {
      // Only the first of the item codes is used. An unknown one gives an empty list and not a
      // refusal.
      const material = materialOf(code)
      if (!material) return []
      const { unitName, auxiliaryUnitName, coefficient, fixedUnit } = material
      // The main unit comes first and has no coefficient, because the others are converted from
      // it. Goods counted in 件 can also be counted in 托: with 0.005, 200 pieces make 1.
      return [
        { unitCode: unitName, unitName },
        { unitCode: auxiliaryUnitName, unitName: auxiliaryUnitName, coefficient, fixedUnit },
        ...(unitName === '件' ? [{ unitCode: '托', unitName: '托', coefficient: 0.005, fixedUnit: '1' }] : []),
      ]
    },
    'me/kzrMeWorkOrderProduction/getUnitInfoList': () => {
      const units = materials.flatMap(({ unitName, unitMeasure, auxiliaryUnitName, auxiliaryUnitMeasure }) => [
        [unitName, unitMeasure] as const,
        [auxiliaryUnitName, auxiliaryUnitMeasure] as const,
      ])
      // The map keeps one entry per unit name, although many materials share a unit. If a name
      // occurs with different measures, the last one wins, so 托 always gets 3.
      return [...new Map([...units, ['托', 3] as const])].map(([unitName, unitMeasure]) => ({ unitName, unitMeasure }))
    },
    'me/kzrMeWorkOrderProduction/queryReportUserList': ({ allUser }: { allUser?: number }, { user }) => {
      // These workers are the answer by default. With allUser they are instead passed to
      // inWorkshops together with the views of all colleagues.
      const ownWorkers = workersFor(factory, user)
      return allUser ? inWorkshops(colleaguesOf(people).map(workerView), ownWorkers) : ownWorkers
    },
    'me/kzrMeWorkOrderOperateRecord/commit': withTask((task, { isChecked, list, workStepType = '3' }: ReportBody, { user }) => {
      // Looks at the whole list before anything is reported, so one negative line stops the
      // complete report. Zero is accepted.
      if (list.some(({ mainQuantity }) => Number(mainQuantity) < 0)) return refuse(400, '报工数量不能为负数')
      // Forms without work steps send no type and get the default "3", so their report counts as
      // the last step. A type "1" from the first grinding step gives true.
      const hasNextStep = workStepType !== '3'
      return reports.report(user, task, list, isChecked === '1', hasNextStep).map(reportedView)
    }),
  }
}
