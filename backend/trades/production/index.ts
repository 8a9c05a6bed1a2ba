import { checkTasks } from './checks'
import { reportClasses } from './classes'
import { dispatching } from './dispatching'
import { feedingOfTasks } from './feeding'
import { pieceReports } from './pieces'
import { reportedBatches } from './reported'
import { reporting } from './reporting'
import { productionStatistics } from './statistics'
import { taskLists } from './taskLists'
import { productionTasks } from './tasks'
import { trialReports } from './trials'
import { workOnTasks } from './working'

/** What the people who make something ask for. */
export const production = [
  productionTasks,
  taskLists,
  dispatching,
  reporting,
  feedingOfTasks,
  workOnTasks,
  reportClasses,
  trialReports,
  reportedBatches,
  checkTasks,
  pieceReports,
  productionStatistics,
]
