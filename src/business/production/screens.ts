import { productionTask } from '@/components/links'
import { screen } from '@/kit/pages/screens'
import { checkEntry, checkTask } from './checks/links'
import { deviceChoice, mouldChoice, reportRecords, reportResult, returnLabels, taskSteps } from './links'
import { plainPieces, type PieceEdition } from './pieces/edition'
import { newPieceReport, pieceReport, taskPieces } from './pieces/links'
import type { ClassReportEdition } from './report/classes/edition'
import { leftByBatch, type ResultEdition } from './results/edition'
import { deviceMaterial, processOutput } from './statistics/links'
import { mouldingSteps, plainSteps, type StepsEdition } from './steps/edition'
import { industryWays, type IndustryWays } from './steps/ways'
import type { TaskEdition } from './tasks/edition'

/**
 * The screens of production as most editions have them. A task is fed, begun, inspected and reported on one page, step by step
 * (`steps`). A report is entered in fixed classes of quality (`report/fixed`) or in those of its process (`report/classes`),
 * which depends on the edition, and in the standard one and arvelin on the industry of the tenant (`steps/ways.ts`).
 *
 * Vantrel and lumbrisk work on a task on a page with tabs (`workshop`). Pelmora reports by weight, on pages of its own. How the
 * figures of a report follow from one another is in the folders named `quantities`, and `common` has what all reports share.
 */
const productionScreens = (tasks: TaskEdition) => ({
  'productionTask/index': screen(() => import('./tasks/TaskOverview.vue'), { edition: tasks }),
  'productionTask/productEquipment': screen(() => import('./tasks/DeviceChoice.vue'), {}, deviceChoice),
  'productionTask/machineTooling': screen(() => import('./tasks/MouldChoice.vue'), {}, mouldChoice),
  'productionReport/taskDetailInfo': screen(() => import('./tasks/TaskDetail.vue'), { edition: tasks }, productionTask),
})

/** What follows a report. */
const resultScreens = (edition: ResultEdition) => ({
  'productionReport/warehousingSuccess': screen(() => import('./results/ReportResult.vue'), { edition }, reportResult),
  'productionReport/workRecording': screen(() => import('./results/ReportRecords.vue'), { edition }, reportRecords),
})

/** What is inspected in full before it goes into stock. */
const checkScreens = {
  'checkTask/index': screen(() => import('./checks/CheckList.vue')),
  'checkTask/detail': screen(() => import('./checks/CheckDetail.vue'), {}, checkTask),
  'checkTask/check': screen(() => import('./checks/CheckEntry.vue'), {}, checkEntry),
}

/** What people are paid for by the piece. */
export const pieceScreens = (edition: PieceEdition) => ({
  // unconfirmed
  'byPieceReport/index': screen(() => import('./pieces/PieceHome.vue'), { edition }),
  'byPieceReport/productOrderCode': screen(() => import('./pieces/TaskNumber.vue'), { edition }),
  'byPieceReport/newAddReport': screen(() => import('./pieces/NewPieceReport.vue'), { edition }, newPieceReport),
  'byPieceReport/taskDetail': screen(() => import('./pieces/TaskPieces.vue'), { edition }, taskPieces),
  'byPieceReport/reportDetail': screen(() => import('./pieces/PieceDetail.vue'), { edition }, pieceReport),
})

/** What was made, fed and given back, by day and by month. */
const statisticsScreens = {
  'reportProcess/index': screen(() => import('./statistics/ProcessOverview.vue')),
  'reportProcess/detail': screen(() => import('./statistics/ProcessOutput.vue'), {}, processOutput),
  'reportYieldOut/index': screen(() => import('./statistics/YieldReport.vue')),
  'reportYieldOut/detail': screen(() => import('./statistics/ProcessOutput.vue'), {}, processOutput),
  'outrecoveryReport/index': screen(() => import('./statistics/RecoveryReport.vue')),
  'outrecoveryReport/details': screen(() => import('./statistics/DeviceMaterial.vue'), {}, deviceMaterial),
}

/** Those of the standard edition and arvelin. */
export function plainProduction(differences: Partial<StepsEdition> = {}, ways: IndustryWays = industryWays) {
  const edition = { ...plainSteps, ...differences }
  return {
    ...productionScreens(edition),
    ...resultScreens({}),
    ...checkScreens,
    ...pieceScreens(plainPieces),
    'productionReport/index': screen(() => import('./tasks/TaskList.vue')),
    'productionReport/productionStep': screen(() => import('./steps/PlainSteps.vue'), { edition, ways }, taskSteps),
  }
}

/** Those of quondel and bremoth, who work with moulds. */
export function mouldingProduction(reporting: ClassReportEdition, differences: Partial<StepsEdition> = {}) {
  const edition = { ...mouldingSteps, ...differences }
  return {
    ...productionScreens(edition),
    ...statisticsScreens,
    ...resultScreens({ fullLabels: true, leftOf: leftByBatch }),
    ...checkScreens,
    ...pieceScreens({ ...plainPieces, asked: edition.asked }),
    'productionReport/backDesc': screen(() => import('./results/ReturnLabels.vue'), {}, returnLabels),
    'productionReport/productionStep': screen(() => import('./steps/MouldingSteps.vue'), { edition, reporting }, taskSteps),
  }
}
