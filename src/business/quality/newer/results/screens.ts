import type { ScreenTable } from '@/kit/pages/screens'
import type { InspectionEdition } from '../edition'

export const inspectionResultsScreens = (_edition: InspectionEdition): ScreenTable => ({})
