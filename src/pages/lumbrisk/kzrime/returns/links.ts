import { pageLink } from '@/kit/pages/link'
import type { ReturnableMaterial } from './records'
import type { ReturnableQuestion } from './service'

export const returnDetail = pageLink<{ id: string }>('./detail', '', { id: true })
/** A new return, or with an id a stored one. */
export const returnForm = pageLink<{ id?: string }>('./form')

/** Material that can be returned: ticked in a list, or known by its labels. */
export const returnable = pageLink<ReturnableQuestion, ReturnableMaterial[]>('./selectMaterial', 'addMaterialChooseEmit', {
  factoryCode: true,
})
/** `code`: a label that was scanned already. */
export const scannedReturnable = pageLink<ReturnableQuestion & { code?: string }, ReturnableMaterial[]>(
  './scanMaterial',
  'addMaterialChooseEmit',
  { factoryCode: true },
)
