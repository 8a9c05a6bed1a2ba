import { taskReport } from '@/business/production/links'
import { plainReport, type ReportEdition } from '@/business/production/report/edition'
import { industryWays, type IndustryWays } from '@/business/production/report/ways'
import { plainProduction } from '@/business/production/screens'
import { screen } from '@/kit/pages/screens'
import { labelFeeding } from './feeding/edition'
import { expectedStockIn } from './stockIn'

const edition: ReportEdition = { ...plainReport, asked: productionOrderCode => ({ productionOrderCode, appType: 'Y' }) }

const ways: IndustryWays = {
  '': industryWays[''],
  rv: { feeding: labelFeeding, stockIn: expectedStockIn },
  tk: industryWays[''],
}

export default {
  ...plainProduction(edition, ways),
  'productionReport/index': screen(() => import('./basket/TaskListWithBasket.vue')),
  'productionReport/pendingProductionList': screen(() => import('./basket/Basket.vue')),
  'productionReport/productionStep': screen(() => import('./ReportWithTrial.vue'), { edition, ways }, taskReport),
}
