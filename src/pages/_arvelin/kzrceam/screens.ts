import { standardEquipment } from '@/business/equipment/edition'
import { deviceScreens } from '@/business/equipment/screens'

/** Whatever opens from these pages opens on the standard ones; the forms here serve links that name them. */
export default deviceScreens({
  ...standardEquipment,
  devicePage: '/pages/kzream/deviceDetail/index',
  workPage: '/pages/kzream/deviceCreate/index',
  hasRecords: false,
  upkeepFields: () => ({}),
})
