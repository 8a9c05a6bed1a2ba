import { accountOf } from '../../accounts'
import { refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import type { Person } from '../../people'
import { machinesFor, prodLines } from '../../production/machines'
import type { Reported, ReportedLine } from '../../production/reports'
import type { ProductionTask } from '../../production/tasks'
import { timeText } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { round, sumOf } from '../../warehouse/quantities'
import { steelInPiece } from './output'
import { outputOf } from './reporting'
import { answersOfTask, type OfTask } from './tasks'
import { workersFor } from './workers'

const classes = [
  { sort: 2, typeCode: '3', typeDesc: '不良', basicTypeCode: '3', basicTypeDesc: '不良', sgCode: 'W105', sgName: '不良品仓' },
  { sort: 3, typeCode: '31', typeDesc: '划伤', basicTypeCode: '3', basicTypeDesc: '不良', sgCode: 'W105', sgName: '不良品仓' },
  { sort: 1, typeCode: '1', typeDesc: '良品', basicTypeCode: '1', basicTypeDesc: '良品', sgCode: 'W102', sgName: '成品仓' },
].map(entry => ({ ...entry, isStockIn: '1' }))

interface SentLine extends ReportedLine {
  pushWarehouse?: string
  palletsNum?: string
  surplusPalletsNum?: string
  modeNum?: string
  remark?: string
}

interface SentReport extends OfTask {
  checkFQCFlag: string
  repWorkAccount: string
  repWorkName: string
  repGroupCode?: string
  repGroupName?: string
  list: SentLine[]
}

const steel = materialOf('M-1001')!
/** The steel that a report would use up, and how much of it is missing. Work that had begun without steel takes none. */
export function steelFor(task: ProductionTask, made: number) {
  const batches = task.fed.filter(({ materialNo }) => materialNo === steel.materialNo)
  const fed = sumOf(batches, ({ quantity }) => quantity)
  const needed = round(made * steelInPiece)
  const missing = fed && made > 0 ? round((task.reported + made) * steelInPiece - fed - task.issued(steel.materialNo)) : 0
  return { needed, missing: Math.max(0, missing) }
}

/** Vantrel is told in the message, lumbrisk beside it. */
export function tooLittle(user: Person, { needed, missing }: ReturnType<typeof steelFor>) {
  const material = { itemName: steel.modelName, itemCode: steel.materialNo, sgName: '线边仓' }
  if (accountOf(user).account !== 'vantrel')
    return refuse(700, '倒冲物料不足', { extra: { list: [{ ...material, needQty: needed, shortageQty: missing }] } })
  const told = { pickProperty: 'BF', list: [{ ...material, lackQty: missing }] }
  return refuse(700, JSON.stringify(told), { data: false })
}

const savedView = ({ id, line, quantity }: Reported) => {
  const { pushWarehouse, palletsNum, surplusPalletsNum, modeNum, remark } = line as SentLine
  return {
    id,
    productCode: line.productCode,
    productName: materialOf(line.productCode)?.modelName,
    orderStatus: 2,
    typeName: line.itemType || '待检',
    mainCount: quantity,
    secondCount: line.secondQuantity,
    palletsNum,
    surplusPalletsNum,
    modeNum,
    stockInWarehouseName: pushWarehouse,
    remark,
  }
}

/** How vantrel and lumbrisk report what they have made. */
export const workshopReports: Trade = factory => {
  const { tasks, machines, moulds, reports } = factory.production
  const groups = ['甲班', '乙班'].map((groupName, at) => ({ groupCode: `BZ0${at + 1}`, groupName }))
  const ofTask = answersOfTask(factory)

  /** What a final inspection accepts of a product that was reported goes into stock. The rest does not, and has to be made once more. */
  function settle(reported: Reported[], accepted: number) {
    let left = accepted
    for (const each of reported.filter(known => reports.all.includes(known) && !known.check!.parts)) {
      const good = Math.min(left, each.quantity)
      left = round(left - good)
      const [bad, remark] = [round(each.quantity - good), '']
      reports.check(each, [
        { stockInNum: good, stockType: '1', qualityType: '良品', warehouseCode: 'W102', warehouseName: '成品仓', remark },
        { stockInNum: bad, stockType: '3', qualityType: '不良', warehouseCode: '', warehouseName: '', remark },
      ])
    }
  }

  const submit = ofTask((task, { checkFQCFlag, list, ...sent }: SentReport, { user }) => {
    const { repWorkAccount, repWorkName, repGroupCode, repGroupName } = sent
    const isChecked = checkFQCFlag === '1'
    const made = list.filter(({ mainQuantity }) => Number(mainQuantity) > 0)
    if (!made.length) return refuse(400, '请填写报工数量')
    if (!isChecked && made.some(({ pushWarehouseCode }) => !pushWarehouseCode)) return refuse(400, '请选择入库仓库')
    const products = made.filter(({ productCode }) => productCode === task.order.materialNo)
    const quantity = sumOf(products, ({ mainQuantity }) => mainQuantity)
    const used = steelFor(task, quantity)
    if (used.missing) return tooLittle(user, used)
    const lines = made.map(line => ({ repWorkAccount, repWorkName, repGroupCode, repGroupName, ...line }))
    const reported = reports.report(user, task, lines, isChecked)
    for (const productCode of isChecked ? new Set(made.map(line => line.productCode)) : []) {
      const own = reported.filter(({ line }) => line.productCode === productCode)
      const batchNum = sumOf(own, each => each.quantity)
      const productBatch = own.map(({ batchNo }) => batchNo).join()
      const settled = (accepted: number) => settle(own, accepted)
      const inspection = tasks.inspectNewer(user, task, productCode, { standardType: 'FQC', batchNum, productBatch, settled })
      for (const { check } of own) check!.task = inspection
    }
    return reported.map(savedView)
  })

  return {
    'ime/web/basic/queryCurrentShiftInfo': () => ({ shiftName: '早班', reportDate: timeText().slice(0, 10) }),
    'ime/web/kzrMeWorkOrderOperateRecord/getProcessOutputMaterial': ofTask(task => ({
      processStockIn: outputOf(task, factory).processStockIn.map(output => {
        const material = materialOf(output.matCode)!
        return {
          ...output,
          mainUnitCode: material.unitName,
          mainUnitName: material.unitName,
          mainUnitMeasure: material.unitMeasure,
          unitCode: material.auxiliaryUnitName,
          unitName: material.auxiliaryUnitName,
          unitMeasure: material.auxiliaryUnitMeasure,
          fixedUnit: material.fixedUnit,
          palletsPerNum: 12,
          modeWeight: 0.5,
        }
      }),
      reportUserInfo: [],
    })),
    'ime/web/kzrMeWorkOrderOperateRecord/batchGetQualityData': (asked: { matCode: string }[]) =>
      Object.fromEntries(asked.map(({ matCode }) => [matCode, classes])),
    'ime/web/kzrMeWorkOrderOperateRecord/checkProcess': ofTask(task => task.code.endsWith(`#${task.order.steps * 10}`)),
    'ime/web/kzrMeWorkOrderOperateRecord/queryDeviceInfo': ofTask(({ machine, process }) => {
      const able = machine ? [machine] : machinesFor(machines, process.processCode)
      return {
        productionEquip: machine?.deviceCode,
        productionEquipName: machine?.deviceName,
        modeCavity: moulds.find(mould => mould.machine && able.includes(mould.machine))?.cavities,
        equipMode: '1',
      }
    }),
    'ime/web/kzrMeWorkOrderProduction/queryPrintTemplate': ({ scenesMark }: { scenesMark: string }) =>
      scenesMark === '生产管理-APP报工打印' ? [{ templateCode: 'BG-1', templateName: '报工单' }] : [],
    'ime/web/kzrMeWorkOrderOperateRecord/getGroupList': () => groups,
    'ime/web/kzrMeWorkOrderOperateRecord/queryUserList': ({ employeeNo = '' }: { employeeNo?: string }, { user }) => ({
      list: workersFor(factory, user)
        .filter(worker => worker.employeeNo.includes(employeeNo))
        .map((worker, at) => ({ ...worker, ...groups[at % groups.length] })),
    }),
    'ime/web/kzrMeWorkOrderOperateRecord/getWorkCellList': ({ workshopCode }: { workshopCode: string }) =>
      prodLines.filter(line => line.workshopCode === workshopCode),
    'ime/web/kzrMeWorkOrderOperateRecord/getUserWorkCellList': ({ workshopCode }: { workshopCode: string }) =>
      prodLines.filter(line => line.workshopCode === workshopCode).slice(0, 1),
    'ime/web/kzrMeWorkOrderOperateRecord/checkCommit': ([asked]: OfTask[], call: UserCall) =>
      ofTask(task => (task.isFinished ? refuse(400, '生产任务已完成') : null))(asked, call),
    'ime/web/kzrMeWorkOrderOperateRecord/submitReport': submit,
    'ime/web/kzrMeWorkOrderOperateRecord/submitReportBatch': submit,
  }
}
