/*
 * Binds the shared analysis screens to one service; the industry code is read by a function, not
 * at import.
 */
import { $industryItem } from '@/api/industryItem'
import { analysisScreens } from '@/business/boards/analysis/screens'
import { createAnalysisService } from '@/business/boards/analysis/service'

// unconfirmed: the base address
const service = createAnalysisService('/ipda/ida/web/')

export default analysisScreens('dataAnalysis', service, () => $industryItem.getCode())
