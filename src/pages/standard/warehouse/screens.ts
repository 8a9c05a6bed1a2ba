/*
 * Registers the shared warehouse screens with their own service path and message for unreadable
 * codes.
 */
import { warehouseScreens } from '@/business/warehouse/screens'
import { createInventoryService } from '@/business/warehouse/service'

const service = createInventoryService('/api/kzrim/')

export default warehouseScreens(service, { numbers: { unreadable: '不能识别此二维码' } })
