import type { ScreenTable } from '@/kit/pages/screens'
import type { InspectionEdition } from '../edition'

export const inspectionListsScreens = (_edition: InspectionEdition): ScreenTable => ({})
