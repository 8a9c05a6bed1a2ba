/*
 * Lists full inspections, shows their results and records them. An inspection is no record of its
 * own but the `check` part of a reported batch, so the replies here search the shared `reports`.
 * Whether `check.parts` is present is the only mark of a finished inspection, and the list, the
 * status filter and the refusal of a second result depend on it.
 */
import { succeed, refuse } from '../../answers'
import type { Trade } from '../../factory'
import type { CheckedPart, ReportedBatch } from '../../production/reports'
import { pageOf } from '../../records'
import { materialOf } from '../../warehouse/materials'
import { sumOf } from '../../warehouse/quantities'
import { reportingEditions } from './dispatching'
import { taskView } from './tasks'

interface CheckQuery {
  checkTaskNo?: string
  workShopCode?: string
  processCode?: string
  /** 1: open, 2: done. */
  checkStatus?: number
  pageNo?: number
  pageSize?: number
}

/**
 * Accepts only batches that have a `check`; the list filters out the others before calling it.
 */
function checkView({ task, line, quantity, check }: ReportedBatch) {
  const { modelName, modelSpec } = materialOf(line.productCode)!
  const { orderCode, workShopCode, workShopName, processCode, processName, productionEquipName } = taskView(task)
  // The product fills both the `product` and the `material` fields. The machine named in the
  // report wins, and an empty name falls back to the machine of the task.
  return {
    checkTaskNo: check!.number,
    checkStatusCn: check!.parts ? '已检' : '待检',
    checkNum: quantity,
    // A task can also report a by-product.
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

/** Full inspections, which the reported products of some processes have to pass before they go into stock. */
export const checkTasks: Trade = ({ links, production: { reports } }) => {
  links.push({ module: 'me', name: '生产管理', links: [['全检任务', 'checkTask/index', ...reportingEditions]] })
  // Batches without a check compare as undefined and are skipped.
  const byNumber = (number: string) => reports.all.find(({ check }) => check?.number === number)

  return {
    'me/kzrMeWorkOrderProduction/queryAllTaskPageInfo': (query: CheckQuery) => {
      const { checkTaskNo = '', workShopCode, processCode, checkStatus, ...page } = query
      // A batch without a check gives undefined in the first condition and drops out, which is why
      // the last condition may read `check.parts`. Status 2 keeps batches with parts and status 1
      // those without; 0 or no status keeps both.
      const matchingChecks = reports.all.filter(
        ({ check, task }) =>
          check?.number.includes(checkTaskNo) &&
          (!workShopCode || task.workshopCode === workShopCode) &&
          (!processCode || task.process.processCode === processCode) &&
          (!checkStatus || !!check.parts === (checkStatus === 2)),
      )
      return pageOf(matchingChecks.map(checkView), page)
    },
    'me/kzrMeWorkOrderProduction/queryAllTaskDetailInfo': ({ checkTaskNo }: { checkTaskNo: string }) =>
      byNumber(checkTaskNo)?.check?.parts ?? [],
    'me/kzrMeWorkOrderProduction/queryProcessSystemDetail': () =>
      ['划伤', '尺寸超差', '毛刺'].map(checkItemName => ({ checkItemName })),
    'me/kzrMeWorkOrderProduction/reportAfterCheck': ({ checkTaskNo, list }: { checkTaskNo: string; list: CheckedPart[] }) => {
      const reportedBatch = byNumber(checkTaskNo)
      if (!reportedBatch) return refuse(400, '全检任务不存在')
      // An empty list is truthy too, so a result without parts would also count as done.
      if (reportedBatch.check!.parts) return refuse(400, '该任务已全检')
      // The parts may add up to less than the reported quantity but not to more: for a batch of 5,
      // parts of 3 and 3 are refused.
      if (sumOf(list, ({ stockInNum }) => stockInNum) > reportedBatch.quantity) return refuse(400, '总数超过检验数量')
      // Comes after all the tests, so a refused request leaves the batch untouched.
      reports.check(reportedBatch, list)
      return succeed('全检成功')
    },
  }
}
