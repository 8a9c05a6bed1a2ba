import { accountOf } from '../../accounts'
import { refuse } from '../../answers'
import type { Factory, Trade } from '../../factory'
import { colleaguesOf, type Person } from '../../people'
import type { FedBatch } from '../../production/feeding'
import { settingOf, systemOf } from '../../production/processes'
import type { Reported, ReportedLine } from '../../production/reports'
import type { ProductionTask } from '../../production/tasks'
import { materialOf, materials } from '../../warehouse/materials'
import { factories, placeFields } from '../../warehouse/places'
import { round, sumOf } from '../../warehouse/quantities'
import { answersOfTask, type OfTask } from './tasks'
import { inWorkshops, worker, workersFor } from './workers'

/** A batch that was fed. Quondel names its number otherwise. */
function fedView({ keyOf }: Factory, fed: FedBatch, user: Person) {
  const { unitName, auxiliaryUnitName, coefficient, modelName } = materialOf(fed.materialNo)!
  return {
    id: fed.id,
    [accountOf(user).account === 'quondel' ? 'batchNo' : 'productBatchNo']: fed.batchNo,
    ingredientsBatch: 'PF-1',
    productCode: fed.materialNo,
    productName: modelName,
    sourceWarehouse: placeFields(fed.place).warehouseName,
    sourceWarehouseCode: fed.place.warehouseCode,
    pickQuantity: fed.quantity,
    feedingQuantity: fed.quantity,
    subFeedingQuantity: fed.auxiliaryQuantity,
    unit: unitName,
    subUnit: auxiliaryUnitName,
    coefficient,
    type: '1',
    pickTaskNo: fed.pickTaskNo,
    itemId: keyOf('item', fed.materialNo),
    lineIsImType: '1',
  }
}

/** What a task is fed by a plan, material by material. */
export const feedingLines = (factory: Factory, task: ProductionTask, mode: string, user: Person) =>
  factory.production.feeding.linesOf(task, mode).map(({ materialNo, needed, fed, batches }) => ({
    productCode: materialNo,
    productName: materialOf(materialNo)!.modelName,
    needQuantity: needed,
    feedingQuantity: fed,
    todayInputNum: fed,
    detailList: batches.map(batch => fedView(factory, batch, user)),
    detailPage: { total: batches.length },
  }))

/** Samples and rejects have warehouses of their own. */
const storageTypes: Record<string, string> = { W105: 'unqualified', W106: 'sample' }
const storages = factories[0].below.map(({ code, name }) => ({
  sgCode: code,
  sgName: name,
  sgType: storageTypes[code] ?? 'good',
}))

/** What a task makes. A process also leaves something over. */
export function outputOf(task: ProductionTask, { production }: Factory) {
  const { materialNo } = task.order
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
  const left = Math.max(0, round(task.needed - task.reported))
  const product = output(materialNo, left, `${task.order.orderCode}-B1`)
  const rest = production.reports.of(task).filter(({ line }) => line.productCode === 'M-2002')
  const byProduct = output('M-2002', Math.max(0, 20 - sumOf(rest, ({ quantity }) => quantity)))
  const steps = [
    { ...product, workStepId: 'WS1', workStepType: '1', workStepName: '粗磨' },
    { ...product, workStepId: 'WS2', workStepType: '3', workStepName: '精磨入库' },
  ]
  return {
    materialStockIn: [product],
    processStockIn: [product, byProduct],
    workOrderStockIn: [product],
    // Only what is ground takes several steps.
    workStepInfo: task.process.processCode === 'P50' ? steps : [],
  }
}

const reportedView = ({ id, recordId, task, line, quantity, batchNo, check }: Reported) => {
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

interface Report extends OfTask {
  isChecked: string
  list: ReportedLine[]
  /** "3": the last step of the work, which alone puts something into stock. */
  workStepType?: string
}

/** What the steps of a report share. */
export const reporting: Trade = factory => {
  const { production, people } = factory
  const { machines, reports } = production
  const ofTask = answersOfTask(factory)

  return {
    'me/kzrMeWorkOrderProduction/queryProcessSystem': ({ processCode }: { processCode: string }) => systemOf(processCode),
    'me/kzrMeWorkOrderProduction/queryProcessSetting': ({ processCode }: { processCode: string }) => settingOf(processCode),
    'me/kzrMeInputMaterial/getDetail': ofTask((task, asked: OfTask & { pageNo?: string; pageSize?: string }, { user }) => {
      // Bremoth gets the batches of each material by pages.
      const { pageNo = 1, pageSize = 1000 } = asked
      const linesOf = (mode: string) =>
        feedingLines(factory, task, mode, user).map(line => ({
          ...line,
          detailList: line.detailList.slice((Number(pageNo) - 1) * Number(pageSize), Number(pageNo) * Number(pageSize)),
        }))
      return {
        orderFlag: '0',
        readyFlag: '1',
        inputType: task.fed[0]?.mode ?? '',
        workShopCode: task.workshopCode,
        productionOrderCode: task.code,
        recordDetailList: task.fed.filter(({ mode }) => mode === 'recordInputMaterial').map(fed => fedView(factory, fed, user)),
        detailList: linesOf('processInputMaterial'),
        bomDetailList: linesOf('bomInputMaterial'),
      }
    }),
    'me/kzrMeInputMaterial/confirm': ofTask((task, { type }: OfTask & { type: string }) => {
      if (type === 'confirm' && task.status === '0') task.status = '1'
    }),
    'me/kzrMeInputMaterial/unLook': ofTask(() => null),
    'me/kzrMeWorkOrderProduction/getProMaterialByProOrderCode': ofTask(task => outputOf(task, factory)),
    'me/kzrMeWorkOrderProduction/getStorageCategoryList': () => storages,
    'me/kzrMeWorkOrderProduction/getDeviceList': () =>
      machines.map(({ deviceCode, deviceName }) => ({ id: deviceCode, itemCode: deviceCode, itemName: deviceName })),
    'me/kzrMeWorkOrderProduction/getUnitsByItemCodes': ({ itemCodes: [code] }: { itemCodes: string[] }) => {
      const material = materialOf(code)
      if (!material) return []
      const { unitName, auxiliaryUnitName, coefficient, fixedUnit } = material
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
      return [...new Map([...units, ['托', 3] as const])].map(([unitName, unitMeasure]) => ({ unitName, unitMeasure }))
    },
    'me/kzrMeWorkOrderProduction/queryReportUserList': ({ allUser }: { allUser?: number }, { user }) => {
      const own = workersFor(factory, user)
      return allUser ? inWorkshops(colleaguesOf(people).map(worker), own) : own
    },
    'me/kzrMeWorkOrderOperateRecord/commit': ofTask((task, { isChecked, list, workStepType = '3' }: Report, { user }) => {
      if (list.some(({ mainQuantity }) => Number(mainQuantity) < 0)) return refuse(400, '报工数量不能为负数')
      const goesOn = workStepType !== '3'
      return reports.report(user, task, list, isChecked === '1', goesOn).map(reportedView)
    }),
  }
}
