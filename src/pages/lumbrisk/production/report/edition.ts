/*
 * Supplies the starting values, conditions and extra request fields of a production report.
 * `begin` derives the reporters and the production cell from the task, the settings and the known
 * workers. The cell is then kept in the form's own fields, from which both the head and the lines
 * of the request are filled.
 */
import { signedInWorkers } from '@/business/production/common/workers'
import type { ReportEdition } from '@/business/production/workshop/report/edition'
import { reportRules as rules } from '@/business/production/workshop/report/rules'
import type { WorkCell } from '@/business/production/workshop/report/service'
import { shortageInExtra } from '@/business/production/workshop/report/shortage'
import { loadChoices, workersFromText } from '@/business/production/workshop/report/sharedFields'

export interface LumbriskReport {
  /** Production cell in which the goods were made. */
  cell?: WorkCell
}

/**
 * Without a cell both fields are sent as empty text instead of being left out.
 */
const cellFields = ({ cell }: LumbriskReport) => ({
  productionUnitCode: cell?.plCode ?? '',
  productionUnitName: cell?.plDesc ?? '',
})

export const reportEdition: ReportEdition<LumbriskReport> = {
  async begin({ service, task, settings, workers }) {
    const { operatorCode, operatorBy, operatorList, workShopCode: workshopCode, productLineCode, productLineName } = task
    const operators = operatorList?.length
      ? operatorList
      : workersFromText({ repWorkAccount: operatorCode, repWorkName: operatorBy })
    // The task's own line wins. Otherwise the first cell loaded for the workshop is used, which is
    // undefined if there is none.
    const cell = productLineCode
      ? { plCode: productLineCode, plDesc: productLineName }
      : (await loadChoices(() => service.getOwnWorkCells({ workshopCode }))).data[0]
    const assignedWorkers = operatorCode && operatorBy ? operators : []
    // `signedInWorkers` is used only if there are neither assigned workers nor `workers`. If just
    // `workers` are known, the report starts without a reporter.
    const reporters = assignedWorkers.length || workers.length ? assignedWorkers : signedInWorkers(workers)
    // An end of undefined keeps the whole list, an end of 1 just the first reporter.
    return {
      reporters: reporters.slice(0, settings.repUserSingleSelect === '1' ? 1 : undefined),
      ownFields: { cell },
    }
  },
  classAndShiftQuery: ({ workShopCode, factoryCode }) => ({ shift: { workShopCode, factoryCode }, classes: {} }),
  skipsInspection: ({ controlProcessStock }) => controlProcessStock === '1',
  hasFixedStorage: (_, { settings, switches, isMiddle }) =>
    switches.isAutoIn === '2' || (isMiddle && settings.controlProcessStock === '1'),
  rules: [rules.feeding, rules.reporter, rules.date, rules.quantity, rules.products, rules.openQuantity],
  // The flag follows the choice to report for each worker, not the number of reporters: two
  // workers with one shared quantity still send '0'.
  extraReportFields: ({ head: { reporters, isForEach }, ownFields }) => ({
    repWorkAccountList: reporters.map(({ employeeNo, name }) => ({ employeeNo, name })),
    multiplayerFlag: isForEach ? '1' : '0',
    ...cellFields(ownFields),
  }),
  extraLineFields: ({ ownFields }) => cellFields(ownFields),
  shortageIn: shortageInExtra,
}
