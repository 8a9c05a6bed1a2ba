/*
 * Passes `olderMaterials` to the shared `materialScreens` and exports the result.
 */
import { materialScreens } from '@/business/quality/lists/screens'
import { olderMaterials } from './materials'

export default materialScreens(olderMaterials)
