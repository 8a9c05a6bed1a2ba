/*
 * Ties each page of the small requests to a component that is imported dynamically. The form page
 * is registered with its link. The page for selecting materials is shared, so its service, link
 * and filter rows are passed in here, and the place lists of those rows come from the same
 * inventory service.
 */
import { placeLists } from '@/business/warehouse/places'
import { emptyPlace } from '@/components/places'
import { screen } from '@/kit/pages/screens'
import { documentForm, materialChoice } from './links'
import { inventory } from './service'

const places = placeLists(inventory)

export default {
  // unconfirmed: the address of the list
  'piecemealDelivery/index': screen(() => import('./DocumentList.vue')),
  'piecemealDelivery/detail': screen(() => import('./DocumentPage.vue'), {}, documentForm),
  'piecemealDelivery/orderChoose': screen(() => import('./choices/ChooseSalesLine.vue')),
  'piecemealDelivery/workChoose': screen(() => import('./choices/ChooseWorkOrder.vue')),
  // unconfirmed: the address of this page
  'piecemealDelivery/selectMaterial': screen(() => import('@/business/warehouse/SelectMaterial.vue'), {
    service: inventory,
    pageType: 'OTHER_OUT',
    link: materialChoice,
    rows: [
      { key: 'factoryCode', label: '工厂', options: places.factories },
      {
        key: 'warehouseCode',
        label: '仓库',
        below: 'factoryCode',
        needsAbove: true,
        // The warehouse lookup takes a whole place, so the empty place fills in all but the
        // factory.
        options: ({ factoryCode = '' }) => places.warehouses({ ...emptyPlace(), factoryCode }),
      },
    ],
  }),
}
