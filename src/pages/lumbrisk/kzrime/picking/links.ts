import { pageLink } from '@/kit/pages/link'
import type { LabelledItem, PickType, StockedItem, TaskToPick } from './records'
import type { TaskQuestion } from './service'

/** A new request, or with an id a draft. */
export const requestForm = pageLink<{ id?: string }>('./picking')
export const requestDetail = pageLink<{ id: string }>('./detail', '', { id: true })

/** What material is asked for: that of some tasks, and some as it is. */
export interface Chosen {
  tasks?: TaskToPick[]
  materials?: StockedItem[]
}

/** Tasks alone, or a choice between tasks and materials. */
export const tasksToPick = pageLink<TaskQuestion, Chosen>('./byOrder', 'addOrderListChooseEmit', { pickType: true })
export const tasksOrMaterials = pageLink<TaskQuestion, Chosen>('./nonQuota', 'addOrderListChooseEmit', { pickType: true })
export const lineSideMaterials = pageLink<{ pickType: PickType }, Chosen>('./lineEdge', 'addMaterialChooseEmit', {
  pickType: true,
})

/** A package with the code on its label. */
export interface Label extends LabelledItem {
  code: string
}
export const materialLabels = pageLink<object, Label[]>('./materialPage', 'addMaterialChooseEmit')
