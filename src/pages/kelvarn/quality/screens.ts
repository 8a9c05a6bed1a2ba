/*
 * Builds the quality screens, with quantityPlaces read from unitMeasure, or 0 where that is
 * missing or not a number.
 */
import { qualityScreens } from '@/business/quality/screens'

export default qualityScreens({ quantityPlaces: ({ unitMeasure }) => Number(unitMeasure) || 0 })
