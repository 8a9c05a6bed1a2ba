/*
 * Builds the production screens of this edition from the shared ones. One `edition` and one set of
 * `ways` go both to the shared screens and to the page of steps, so the two cannot differ.
 */
import { taskSteps } from '@/business/production/links'
import { plainProduction } from '@/business/production/screens'
import { plainSteps, type StepsEdition } from '@/business/production/steps/edition'
import { industryWays, type IndustryWays } from '@/business/production/steps/ways'
import { screen } from '@/kit/pages/screens'
import { labelFeeding } from './feeding/edition'
import { expectedReporting } from './reporting'

const edition: StepsEdition = { ...plainSteps, asked: productionOrderCode => ({ productionOrderCode, appType: 'Y' }) }

/**
 * Only work by recipe differs here; moulding runs like all other work.
 */
const ways: IndustryWays = {
  other: industryWays.other,
  recipe: { feeding: labelFeeding, fixedClasses: expectedReporting },
  moulding: industryWays.other,
}

export default {
  ...plainProduction(edition, ways),
  'productionReport/index': screen(() => import('./basket/TaskListWithBasket.vue')),
  'productionReport/pendingProductionList': screen(() => import('./basket/Basket.vue')),
  'productionReport/productionStep': screen(() => import('./StepsWithTrial.vue'), { edition, ways }, taskSteps),
}
