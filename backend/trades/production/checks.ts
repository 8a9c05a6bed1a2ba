import { done, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { CheckedPart, Reported } from '../../production/reports'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { sumOf } from '../../warehouse/quantities'
import { reportingEditions } from './dispatching'
import { taskView } from './tasks'

interface Asked {
  checkTaskNo?: string
  workShopCode?: string
  processCode?: string
  /** 1: to be done, 2: done. */
  checkStatus?: number
  pageNo?: number
  pageSize?: number
}

function checkView({ task, line, quantity, check }: Reported) {
  const { modelName, modelSpec } = materialOf(line.productCode)!
  const { orderCode, workShopCode, workShopName, processCode, processName, productionEquipName } = taskView(task)
  return {
    checkTaskNo: check!.number,
    checkStatusCn: check!.parts ? '已检' : '待检',
    checkNum: quantity,
    // Some tasks also make another product than that of their order.
    productCode: line.productCode,
    productName: modelName,
    productSpec: modelSpec,
    materialCode: line.productCode,
    materialName: modelName,
    materialSpec: modelSpec,
    proBatchNo: line.proBatchNo,
    deviceName: line.deviceName || productionEquipName,
    orderCode,
    workShopCode,
    workShopName,
    processCode,
    processName,
  }
}

/** What was reported of some processes is inspected in full before it goes into stock. */
export const checkTasks: Trade = ({ links, production: { reports } }) => {
  links.push({ module: 'me', name: '生产管理', links: [['全检任务', 'checkTask/index', ...reportingEditions]] })
  const byNumber = (number: string) => reports.all.find(({ check }) => check?.number === number)

  return {
    'me/kzrMeWorkOrderProduction/queryAllTaskPageInfo': (asked: Asked) => {
      const { checkTaskNo = '', workShopCode, processCode, checkStatus, ...page } = asked
      const found = reports.all.filter(
        ({ check, task }) =>
          check?.number.includes(checkTaskNo) &&
          (!workShopCode || task.workshopCode === workShopCode) &&
          (!processCode || task.process.processCode === processCode) &&
          (!checkStatus || !!check.parts === (checkStatus === 2)),
      )
      return pageOf(found.map(checkView), page)
    },
    'me/kzrMeWorkOrderProduction/queryAllTaskDetailInfo': ({ checkTaskNo }: { checkTaskNo: string }) =>
      byNumber(checkTaskNo)?.check?.parts ?? [],
    'me/kzrMeWorkOrderProduction/queryProcessSystemDetail': () =>
      ['划伤', '尺寸超差', '毛刺'].map(checkItemName => ({ checkItemName })),
    'me/kzrMeWorkOrderProduction/reportAfterCheck': ({ checkTaskNo, list }: { checkTaskNo: string; list: CheckedPart[] }) => {
      const reported = byNumber(checkTaskNo)
      if (!reported) return refuse(400, '全检任务不存在')
      if (reported.check!.parts) return refuse(400, '该任务已全检')
      if (sumOf(list, ({ stockInNum }) => stockInNum) > reported.quantity) return refuse(400, '总数超过检验数量')
      reports.check(reported, list)
      return done('全检成功')
    },
  }
}
