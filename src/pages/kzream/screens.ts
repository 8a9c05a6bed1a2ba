import { $industryItem } from '@/api/industryItem'
import { equipmentScreens } from '@/business/equipment/screens'

/**
 * The equipment of the standard edition, and of all others that have no pages of their own. Of these, bremoth also shows the files of its
 * templates.
 */
export default equipmentScreens({ showsTemplateFiles: () => $industryItem.getCode() === '3333' })
