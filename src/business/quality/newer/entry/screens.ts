import type { ScreenTable } from '@/kit/pages/screens'
import type { InspectionEdition } from '../edition'

export const inspectionEntryScreens = (_edition: InspectionEdition): ScreenTable => ({})
