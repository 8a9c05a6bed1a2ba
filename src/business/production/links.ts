import { pageLink } from '@/kit/pages/link'
import type { Device, Mould } from './records'

/** The device and the mould with which a task is done. */
export const deviceChoice = pageLink<object, Device>('../productionTask/productEquipment', 'meEquipmentData')
export const mouldChoice = pageLink<object, Mould>('../productionTask/machineTooling', 'meMouldData')
