/*
 * Joins the equipment and monitor pages into one table, with both services and the file access
 * built on the same base path.
 */
import { $industryItem } from '@/api/industryItem'
import { runningStates } from '@/business/equipment/edition'
import { gatewayDeviceFiles } from '@/business/equipment/files'
import { createMonitorService } from '@/business/equipment/monitor/service'
import { equipmentScreens, monitorScreens } from '@/business/equipment/screens'
import { createEquipmentService } from '@/business/equipment/service'

const base = '/yprm/iem/web'

export default {
  ...equipmentScreens({
    service: createEquipmentService(base, '/yprm/web/external'),
    files: gatewayDeviceFiles(base),
    checkStates: runningStates,
    checkFields: (_, { checkTemplateId }) => ({ checkTemplateId }),
    // The code is read whenever this is called, not once at loading, so a later change of it
    // counts.
    remarksOnAll: () => $industryItem.getCode() === '3330',
  }),
  ...monitorScreens(createMonitorService(base)),
}
