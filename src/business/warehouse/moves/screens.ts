import { screen } from '@/kit/pages/screens'
import { stockMove, stockToMove } from '../links'
import type { StockMoveEdition } from './edition'
import type { MoveStage } from './useMoveForm'

const actions: MoveStage['actions'] = [
  ['保存', 'newing'],
  ['提交', 'confirmed'],
]

/** Stages of a document: new, draft and submitted. */
export const moveStages = {
  add: { title: '新增库存移动', rules: 'rules', actions },
  edit: { title: '编辑库存移动', rules: 'rules', actions },
  detail: { title: '库存移动详情', rules: 'submittedRules', actions: [['保存']], refusal: { icon: 'fail' } },
} satisfies Record<string, MoveStage>

type Form = () => Promise<{ default: new (...args: never[]) => { $props: { edition: StockMoveEdition; stage: MoveStage } } }>

/** Screens of an edition for stock moves. */
export const stockMoveScreens = (
  edition: StockMoveEdition,
  form: Form = () => import('./MoveForm.vue'),
  stages: Record<keyof typeof moveStages, MoveStage> = moveStages,
) => ({
  'stockMove/index': screen(() => import('./MoveList.vue'), { edition }),
  'stockMove/addForm': screen(form, { edition, stage: stages.add }),
  'stockMove/editForm': screen(form, { edition, stage: stages.edit }, stockMove),
  'stockMove/moveDetail': screen(form, { edition, stage: stages.detail }, stockMove),
  'stockMove/selectItem': screen(() => import('./SelectItem.vue'), { edition }, stockToMove),
})

// Error messages of these forms contain a material and a level, so they are shown longer.
const add: MoveStage = { ...moveStages.add, refusal: { duration: 5000 }, successDuration: 3000 }

/** kelvarn, lumbrisk and vantrel: stock moves in which each line has its own places. Submitted documents are read-only. */
export const stockMoveByPlaceScreens = (edition: StockMoveEdition, form: Form = () => import('./MoveByPlace.vue')) => ({
  ...stockMoveScreens(edition, form, { ...moveStages, add }),
  'stockMove/moveDetail': screen(() => import('./MoveDetail.vue'), { edition }, stockMove),
})
