import { pageLink } from '@/kit/pages/link'
import type { ReturnableMaterial } from './records'
import type { ReturnableQuery } from './service'

export const returnDetail = pageLink<{ id: string }>('./detail', '', { id: true })
/** Form of a new return, or of the stored one with this id. */
export const returnForm = pageLink<{ id?: string }>('./form')

/** Page for selecting returnable material in a list. */
export const returnable = pageLink<ReturnableQuery, ReturnableMaterial[]>('./selectMaterial', 'addMaterialChooseEmit', {
  factoryCode: true,
})
/** Page for selecting returnable material by its labels. `code`: first label, scanned before the page opens. */
export const scannedReturnable = pageLink<ReturnableQuery & { code?: string }, ReturnableMaterial[]>(
  './scanMaterial',
  'addMaterialChooseEmit',
  { factoryCode: true },
)
