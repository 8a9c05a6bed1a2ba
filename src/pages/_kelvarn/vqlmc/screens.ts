import { deliveringQuery, purchasingScreens } from '@/business/purchasing/screens'
import { createPurchasingService } from '@/business/purchasing/service'

const service = createPurchasingService('/mc', '/mc/common')

/** Its lists and forms go on with the pages of the standard edition. */
const differences = {
  pagesOf: 'vqlmc',
  inspection: (id: string) => ({
    address: '/pages/_kelvarn/kzrqr/iqc/detailEdit/index',
    given: { id, isEdit: 'false', performType: 1 },
  }),
}

export default {
  ...purchasingScreens(service, differences),
  'supplierOrderQuery/index': deliveringQuery(service, differences),
}
