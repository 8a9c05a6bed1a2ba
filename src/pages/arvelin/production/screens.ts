/*
 * Assembles the production screens from the shared ones, and replaces the task list, the basket
 * and the steps. The same edition and industry options go to the shared screens and to the steps
 * screen, so that both behave alike.
 */
import { taskSteps } from '@/business/production/links'
import { plainProduction } from '@/business/production/screens'
import { plainSteps, type StepsEdition } from '@/business/production/steps/edition'
import { plainIndustryOptions, type IndustryOptions } from '@/business/production/steps/industryOptions'
import { screen } from '@/kit/pages/screens'
import { labelFeeding } from './feeding/edition'
import { expectedReporting } from './reporting'

const edition: StepsEdition = { ...plainSteps, taskQuery: productionOrderCode => ({ productionOrderCode, appType: 'Y' }) }

/**
 * Only feeding by recipe differs here; moulding falls back to the general options.
 */
const industryOptions: IndustryOptions = {
  other: plainIndustryOptions.other,
  recipe: { feeding: labelFeeding, fixedClasses: expectedReporting },
  moulding: plainIndustryOptions.other,
}

/**
 * The spread comes first, so that the entries below win over shared screens with the same key.
 */
export default {
  ...plainProduction(edition, industryOptions),
  'productionReport/index': screen(() => import('./basket/TaskListWithBasket.vue')),
  'productionReport/pendingProductionList': screen(() => import('./basket/Basket.vue')),
  'productionReport/productionStep': screen(() => import('./StepsWithTrial.vue'), { edition, industryOptions }, taskSteps),
}
