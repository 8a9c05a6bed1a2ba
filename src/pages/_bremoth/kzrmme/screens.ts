import { productionScreens } from '@/business/production/screens'
import { plainTasks } from '@/business/production/tasks/edition'

export default productionScreens(plainTasks)
