import { $industryItem } from '@/api/industryItem'
import { equipmentScreens } from '@/business/equipment/screens'

/**
 * Equipment screens of the standard edition, shared by all editions without their own. In bremoth they also show the files of
 * templates.
 */
export default equipmentScreens({ showsTemplateFiles: () => $industryItem.getCode() === '3333' })
