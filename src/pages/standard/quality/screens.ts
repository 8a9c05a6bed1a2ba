/*
 * Registers the shared quality screens without settings of its own.
 */
import { qualityScreens } from '@/business/quality/screens'

export default qualityScreens()
