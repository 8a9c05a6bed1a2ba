/*
 * Builds the production inspection screens with the local scans; isOn turns the isSyncTemplate
 * flag into the template choice.
 */
import { productionInspections } from '@/business/quality/production/screens'
import { isOn } from '@/business/quality/resultEntry'
import { scans } from './scans'

export default productionInspections({ scans, templateChoice: ({ isSyncTemplate }) => isOn(isSyncTemplate) })
