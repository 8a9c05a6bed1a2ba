import { standardEquipment } from '@/business/equipment/edition'
import { deviceScreens } from '@/business/equipment/screens'

/** Links on these pages lead to the standard equipment pages. The forms listed here serve links that name their addresses. */
export default deviceScreens({
  ...standardEquipment,
  devicePage: '/pages/kzream/deviceDetail/index',
  workPage: '/pages/kzream/deviceCreate/index',
  hasRecords: false,
  upkeepFields: () => ({}),
})
