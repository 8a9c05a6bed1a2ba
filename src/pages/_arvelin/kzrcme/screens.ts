import { productionScreens } from '@/business/production/screens'

export default productionScreens({ asked: productionOrderCode => ({ productionOrderCode, appType: 'Y' }) })
