import { taskSteps } from '@/business/production/links'
import { plainProduction } from '@/business/production/screens'
import { plainSteps, type StepsEdition } from '@/business/production/steps/edition'
import { industryOptions, type IndustryOptions } from '@/business/production/steps/ways'
import { screen } from '@/kit/pages/screens'
import { labelFeeding } from './feeding/edition'
import { expectedReporting } from './reporting'

const edition: StepsEdition = { ...plainSteps, taskQuery: productionOrderCode => ({ productionOrderCode, appType: 'Y' }) }

const ways: IndustryOptions = {
  other: industryOptions.other,
  recipe: { feeding: labelFeeding, fixedClasses: expectedReporting },
  moulding: industryOptions.other,
}

export default {
  ...plainProduction(edition, ways),
  'productionReport/index': screen(() => import('./basket/TaskListWithBasket.vue')),
  'productionReport/pendingProductionList': screen(() => import('./basket/Basket.vue')),
  'productionReport/productionStep': screen(() => import('./StepsWithTrial.vue'), { edition, ways }, taskSteps),
}
