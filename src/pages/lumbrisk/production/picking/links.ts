import { pageLink } from '@/kit/pages/link'
import type { LabelledItem, PickType, StockedItem, TaskToPick } from './records'
import type { TaskQuery } from './service'

/** Form of a new request, or of the draft with this id. */
export const requestForm = pageLink<{ id?: string }>('./picking')
export const requestDetail = pageLink<{ id: string }>('./detail', '', { id: true })

/** Selected tasks, whose material is requested, and selected single materials. */
export interface RequestedItems {
  tasks?: TaskToPick[]
  materials?: StockedItem[]
}

/** Pages for selecting tasks only, or tasks and materials. */
export const tasksToPick = pageLink<TaskQuery, RequestedItems>('./byOrder', 'addOrderListChooseEmit', { pickType: true })
export const tasksOrMaterials = pageLink<TaskQuery, RequestedItems>('./nonQuota', 'addOrderListChooseEmit', { pickType: true })
export const lineSideMaterials = pageLink<{ pickType: PickType }, RequestedItems>('./lineEdge', 'addMaterialChooseEmit', {
  pickType: true,
})

/** Package with the code of its label. */
export interface Label extends LabelledItem {
  code: string
}
export const materialLabels = pageLink<object, Label[]>('./materialPage', 'addMaterialChooseEmit')
