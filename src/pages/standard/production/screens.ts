/*
 * Takes the production screens from `plainProduction` without any changes.
 */
import { plainProduction } from '@/business/production/screens'

export default plainProduction()
