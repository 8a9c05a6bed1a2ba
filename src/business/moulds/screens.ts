/*
 * Maps the addresses of the mould screens to their pages and hands each page the edition it works
 * for. The addresses are relative to the folder of an edition, so the same map serves all of them.
 * Each page is imported by a function, so its code is loaded on demand. Screens that take
 * parameters also get their link from `./links`.
 */
import { screen } from '@/kit/pages/screens'
import { standardMoulds, type MouldEdition } from './edition'
import {
  mouldChoice,
  newRequest,
  putaway,
  repairWork,
  requestDetail,
  requestForm,
  spotCheck,
  spotCheckHandling,
  stockDocument,
  upkeep,
} from './links'

/**
 * The mould screens: repairs, spot checks, upkeep and the mould store. Lists with an unconfirmed address are at the index of their
 * folder.
 */
export function mouldScreens(edition: MouldEdition = standardMoulds) {
  // Adding, editing and viewing a request share one page, and only the link differs. A change to
  // that page therefore affects all three addresses.
  const request = (link: typeof newRequest | typeof requestForm | typeof requestDetail) =>
    screen(() => import('./repairs/RequestPage.vue'), { edition }, link)
  // Stock-outs and returns share the pages for the list and the document; `kind` tells them which
  // one they show. `as const` keeps "out" as a literal type instead of any text.
  const stock = { edition, kind: 'out' } as const
  const returns = { edition, kind: 'in' } as const
  // Keys must match the addresses that are opened: "maintain/index" is reached as
  // "/pages/kzrmt/maintain/index" in the standard edition.
  return {
    'give-repair/index': screen(() => import('./repairs/RequestList.vue'), { edition }),
    'give-repair/add/index': request(newRequest),
    'give-repair/edit/index': request(requestForm),
    'give-repair/detail/index': request(requestDetail),
    // unconfirmed: the address
    'maintain/index': screen(() => import('./repairs/RepairList.vue'), { edition }),
    'maintain/deal/index': screen(() => import('./repairs/RepairWork.vue'), { edition }, repairWork),

    'spot-execute/index': screen(() => import('./checks/CheckList.vue'), { edition }),
    'spot-execute/add/index': screen(() => import('./checks/CheckSheet.vue'), { edition }, spotCheck),
    // unconfirmed: the address
    'spot-handle/index': screen(() => import('./checks/HandlingList.vue'), { edition }),
    'spot-handle/add/index': screen(() => import('./checks/HandlingForm.vue'), { edition }, spotCheckHandling),
    'uphold-execute/index': screen(() => import('./upkeep/UpkeepList.vue'), { edition }),
    'uphold-execute/add/index': screen(() => import('./upkeep/UpkeepSheet.vue'), { edition }, upkeep),

    // unconfirmed: the address in the standard edition
    'modelSelect/index': screen(() => import('./stock/MouldChoice.vue'), { edition }, mouldChoice),
    // unconfirmed: the address
    'put-shelf/index': screen(() => import('./stock/PutawayList.vue'), { edition }),
    'put-shelf/add/index': screen(() => import('./stock/PutawayForm.vue'), { edition }, putaway),
    // unconfirmed: the addresses, except for that of the form 'stock-out/add/add'
    'stock-out/index': screen(() => import('./stock/StockList.vue'), stock),
    'stock-out/add/add': screen(() => import('./stock/NewStockOut.vue'), { edition }),
    'stock-out/detail/index': screen(() => import('./stock/StockDocument.vue'), stock, stockDocument),
    'stock-in/index': screen(() => import('./stock/StockList.vue'), returns),
    'stock-in/detail/index': screen(() => import('./stock/StockDocument.vue'), returns, stockDocument),
  }
}
