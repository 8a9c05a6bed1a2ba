import { checkTasks } from './checks'
import { reportClasses } from './classes'
import { dispatching } from './dispatching'
import { feedingOfTasks } from './feeding'
import { pieceReports } from './pieces'
import { productionProgress } from './progress'
import { reportedBatches } from './reported'
import { reporting } from './reporting'
import { requestChoices } from './requestChoices'
import { materialRequests } from './requests'
import { productionReturns } from './returns'
import { productionStatistics } from './statistics'
import { taskLists } from './taskLists'
import { productionTasks } from './tasks'
import { trialReports } from './trials'
import { unplannedReports } from './unplanned'
import { weighing } from './weighing'
import { runningTasks } from './runningTasks'
import { workplaces } from './workplaces'
import { workshopTasks } from './workshop'
import { workshopDevices } from './workshopDevices'
import { workshopLists } from './workshopLists'
import { workshopMaterials } from './workshopMaterials'
import { workshopRecords } from './workshopRecords'
import { workshopReports } from './workshopReports'

/** Services of production. */
export const production = [
  productionTasks,
  taskLists,
  dispatching,
  reporting,
  feedingOfTasks,
  runningTasks,
  reportClasses,
  trialReports,
  reportedBatches,
  checkTasks,
  pieceReports,
  productionStatistics,
  weighing,
  workshopTasks,
  workshopDevices,
  workshopLists,
  workshopMaterials,
  unplannedReports,
  workshopReports,
  workshopRecords,
  productionReturns,
  productionProgress,
  workplaces,
  materialRequests,
  requestChoices,
]
