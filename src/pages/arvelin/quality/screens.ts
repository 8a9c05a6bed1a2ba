/*
 * Builds the quality screens with a single setting, the keyword rule.
 */
import { onlyDeliveriesByKeyword } from '@/business/quality/edition'
import { qualityScreens } from '@/business/quality/screens'

export default qualityScreens({ isKeyword: onlyDeliveriesByKeyword })
