import { productionTask } from '@/components/links'
import { screen } from '@/kit/pages/screens'
import { checkEntry, checkTask } from './checks/links'
import { deviceChoice, mouldChoice, reportRecords, reportResult, returnLabels, taskSteps } from './links'
import { plainPieces, type PieceEdition } from './pieces/edition'
import { newPieceReport, pieceReport, taskPieces } from './pieces/links'
import type { ClassReportEdition } from './report/classes/edition'
import { openQuantityByBatch, type ResultEdition } from './results/edition'
import { deviceMaterial, processOutput } from './statistics/links'
import { mouldingSteps, plainSteps, type StepsEdition } from './steps/edition'
import { plainIndustryOptions, type IndustryOptions } from './steps/industryOptions'
import type { TaskEdition } from './tasks/edition'

/**
 * Production screens as most editions have them. A task is fed, started, inspected and reported on one page, step by step
 * (`steps`). A report has fixed quality classes (`report/fixed`), or those of its process (`report/classes`). This depends on the
 * edition, and in the standard one and arvelin on the industry of the tenant (`steps/ways.ts`).
 *
 * Vantrel and lumbrisk have a page with tabs for the work on a task (`workshop`). Pelmora reports by weight, on pages of its own.
 * The folders named `quantities` link the figures of a report, and `common` has what all reports share.
 */
const productionScreens = (tasks: TaskEdition) => ({
  'productionTask/index': screen(() => import('./tasks/TaskOverview.vue'), { edition: tasks }),
  'productionTask/productEquipment': screen(() => import('./tasks/DeviceChoice.vue'), {}, deviceChoice),
  'productionTask/machineTooling': screen(() => import('./tasks/MouldChoice.vue'), {}, mouldChoice),
  'productionReport/taskDetailInfo': screen(() => import('./tasks/TaskDetail.vue'), { edition: tasks }, productionTask),
})

/** The result of a report, and the reported batches of a task. */
const resultScreens = (edition: ResultEdition) => ({
  'productionReport/warehousingSuccess': screen(() => import('./results/ReportResult.vue'), { edition }, reportResult),
  'productionReport/workRecording': screen(() => import('./results/ReportRecords.vue'), { edition }, reportRecords),
})

/** Full inspections of products before they go into stock. */
const checkScreens = {
  'checkTask/index': screen(() => import('./checks/CheckList.vue')),
  'checkTask/detail': screen(() => import('./checks/CheckDetail.vue'), {}, checkTask),
  'checkTask/check': screen(() => import('./checks/CheckEntry.vue'), {}, checkEntry),
}

/** Reports of piecework. */
export const pieceScreens = (edition: PieceEdition) => ({
  // unconfirmed: the address
  'byPieceReport/index': screen(() => import('./pieces/PieceHome.vue'), { edition }),
  'byPieceReport/productOrderCode': screen(() => import('./pieces/TaskNumber.vue'), { edition }),
  'byPieceReport/newAddReport': screen(() => import('./pieces/NewPieceReport.vue'), { edition }, newPieceReport),
  'byPieceReport/taskDetail': screen(() => import('./pieces/TaskPieces.vue'), { edition }, taskPieces),
  'byPieceReport/reportDetail': screen(() => import('./pieces/PieceDetail.vue'), { edition }, pieceReport),
})

/** Statistics of produced, fed and returned material, by day and by month. */
const statisticsScreens = {
  'reportProcess/index': screen(() => import('./statistics/ProcessOverview.vue')),
  'reportProcess/detail': screen(() => import('./statistics/ProcessOutput.vue'), {}, processOutput),
  'reportYieldOut/index': screen(() => import('./statistics/YieldReport.vue')),
  'reportYieldOut/detail': screen(() => import('./statistics/ProcessOutput.vue'), {}, processOutput),
  'outrecoveryReport/index': screen(() => import('./statistics/RecoveryReport.vue')),
  'outrecoveryReport/details': screen(() => import('./statistics/DeviceMaterial.vue'), {}, deviceMaterial),
}

/** Production screens of the standard edition and arvelin. */
export function plainProduction(
  differences: Partial<StepsEdition> = {},
  industryOptions: IndustryOptions = plainIndustryOptions,
) {
  const edition = { ...plainSteps, ...differences }
  return {
    ...productionScreens(edition),
    ...resultScreens({}),
    ...checkScreens,
    ...pieceScreens(plainPieces),
    'productionReport/index': screen(() => import('./tasks/TaskList.vue')),
    'productionReport/productionStep': screen(() => import('./steps/PlainSteps.vue'), { edition, industryOptions }, taskSteps),
  }
}

/** Production screens of quondel and bremoth, which work with moulds. */
export function mouldingProduction(reporting: ClassReportEdition, differences: Partial<StepsEdition> = {}) {
  const edition = { ...mouldingSteps, ...differences }
  return {
    ...productionScreens(edition),
    ...statisticsScreens,
    ...resultScreens({ fullLabels: true, openQuantityOf: openQuantityByBatch }),
    ...checkScreens,
    ...pieceScreens({ ...plainPieces, taskQuery: edition.taskQuery }),
    'productionReport/backDesc': screen(() => import('./results/ReturnLabels.vue'), {}, returnLabels),
    'productionReport/productionStep': screen(() => import('./steps/MouldingSteps.vue'), { edition, reporting }, taskSteps),
  }
}
