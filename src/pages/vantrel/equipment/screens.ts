/*
 * Builds one table of equipment screens, with the monitor screens spread last: a path in both sets
 * would open the monitor one. All three sources start from the same base address.
 */
import { $industryItem } from '@/api/industryItem'
import { runningStates } from '@/business/equipment/edition'
import { gatewayDeviceFiles } from '@/business/equipment/files'
import { createMonitorService } from '@/business/equipment/monitor/service'
import type { Template } from '@/business/equipment/records'
import { equipmentScreens, monitorScreens } from '@/business/equipment/screens'
import { createEquipmentService } from '@/business/equipment/service'

const base = '/iprm/iem/web'
/**
 * The same two fields serve checks and waiting checks.
 */
const checkTemplate = ({ templateId, templateName }: Template) => ({
  checkTemplateId: templateId,
  checkTemplateName: templateName,
})

export default {
  ...equipmentScreens({
    service: createEquipmentService(base, '/iprm/web/external'),
    files: gatewayDeviceFiles(base),
    checkStates: runningStates,
    checkFields: checkTemplate,
    waitingCheckFields: checkTemplate,
    upkeepFields: ({ templateId, templateName }, { infoUpkeepId }) => ({
      infoUpkeepId,
      upkeepTemplateId: templateId,
      upkeepTemplateName: templateName,
    }),
    // A function, so the industry code is compared when it is called, not once at import.
    remarksOnAll: () => $industryItem.getCode() === '3330',
    upkeepSaved: '操作成功',
  }),
  ...monitorScreens(createMonitorService(base)),
}
