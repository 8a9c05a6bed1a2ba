/*
 * Builds the analysis screens on a service with its own base address, choosing `industry` by a
 * callback.
 */
import { analysisScreens } from '@/business/boards/analysis/screens'
import { createAnalysisService } from '@/business/boards/analysis/service'

// unconfirmed: the base address
const service = createAnalysisService('/vqlanay/intelligenceAnalysis/')

export default analysisScreens('intelligenceAnalysis', service, ({ industry }) => industry)
