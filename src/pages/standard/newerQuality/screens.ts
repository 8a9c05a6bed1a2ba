/*
 * Builds the inspection screens on a service with its own base path.
 */
import { inspectionScreens } from '@/business/quality/newer/screens'
import { createInspectionService } from '@/business/quality/newer/service'

export default inspectionScreens({ service: createInspectionService('/qms/iqc/web') })
