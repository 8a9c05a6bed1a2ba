import { isAlike } from '@/kit/mergeForm'
import { definedFields } from '@/utils/sparse'
import { randomLenNum } from '@/utils/tool'
import type { Photo } from './photos'
import { overallResult, resultOf, type CheckItem, type CheckResult, type PlaceCheck, type Problem } from '../records'

export interface DraftItem extends Problem {
  row_id: string
  projectId: string
  projectName: string
  recordResult: CheckResult
}

/** Data for opening the form for a place. */
export interface PlaceEntry {
  check: PlaceCheck
  /** Loads the current state of the check. */
  loadCheck: () => Promise<PlaceCheck | null | undefined>
}

/** Check of a place in the form. `projects`: the predefined check items, followed by additional problems. */
export type Draft = Omit<PlaceCheck, 'projects' | 'img' | 'imgUrl'> & {
  photo: Pick<Photo, 'filePath' | 'fileUrl'>
  remark: string
  projects: DraftItem[]
}

const emptyProblem = (): Problem => ({
  checkResult: '',
  problemCategoryId: '',
  problemCategoryName: '',
  problemLevelCode: '',
  problemLevelName: '',
  handleMeasure: '',
  handleResult: '',
  violatorsList: [],
  violatorsName: '',
  rectificationPerson: '',
  rectificationPersonName: '',
})

function draftItem(item: CheckItem, row_id: string): DraftItem {
  const recordResult = resultOf(item)
  const initialFields = { projectId: '', projectName: '', ...emptyProblem(), ...definedFields(item) }
  return { ...initialFields, ...(recordResult === 'NORMAL' && emptyProblem()), recordResult, row_id }
}

/** Returns a function that creates keys for problems, which have no ids: the description, with a counter for equal ones. */
function problemKeys() {
  const counts = new Map<unknown, number>()
  return ({ checkResult }: CheckItem) => {
    const count = (counts.get(checkResult) ?? 0) + 1
    counts.set(checkResult, count)
    return `${count} ${checkResult}`
  }
}

export function draftOf({ img, imgUrl, ...check }: PlaceCheck): Draft {
  // The keys stay the same after a reload, even if the order has changed or a colleague has removed a problem.
  const keyOf = problemKeys()
  const items = (check.projects ?? []).map(item => draftItem(item, item.projectId || keyOf(item)))
  const projects = [...items.filter(({ projectId }) => projectId), ...items.filter(({ projectId }) => !projectId)]
  return { ...check, photo: { filePath: img || '', fileUrl: (img && imgUrl) || '' }, remark: check.remark ?? '', projects }
}

/** Fields in which two equal problems must agree. The names of category and level follow from their codes. */
const comparedFields = [
  'checkResult',
  'problemCategoryId',
  'problemLevelCode',
  'handleMeasure',
  'handleResult',
  'violatorsName',
  'rectificationPersonName',
] as const
const isSameProblem = (one: Problem, other: Problem) => comparedFields.every(name => isAlike(one[name], other[name]))

/** Assigns the keys of stored problems to equal ones in the form, for example after a save whose answer was lost. */
export function recognizeStored(formItems: DraftItem[], storedItems: DraftItem[]) {
  const isIn = (items: DraftItem[], { row_id }: DraftItem) => items.some(item => item.row_id === row_id)
  for (const item of formItems.filter(one => !isIn(storedItems, one))) {
    const match = storedItems.find(one => !isIn(formItems, one) && isSameProblem(one, item))
    if (match) item.row_id = match.row_id
  }
}

export const newProblem = (): DraftItem => draftItem({}, randomLenNum(5, true))

export const judge = (item: DraftItem, recordResult: CheckResult) =>
  Object.assign(item, recordResult === 'NORMAL' && emptyProblem(), { recordResult })

/** Required fields of a problem, with their labels. */
export const requiredLabels = {
  checkResult: '问题描述',
  problemCategoryId: '问题分类',
  problemLevelCode: '问题等级',
  violatorsName: '违章人员',
} as const

export const isMissing = (item: DraftItem, field: keyof typeof requiredLabels) =>
  item.recordResult === 'ABNORMAL' && !String(item[field]).trim()

export const isComplete = ({ projects }: Draft) =>
  !projects.some(item => (Object.keys(requiredLabels) as (keyof typeof requiredLabels)[]).some(field => isMissing(item, field)))

function placeBody({ addressId, addressCode, photo, remark, projects }: Draft) {
  const items = projects.map((item, index) => ({ ...item, row_id: undefined, index }))
  return { addressId, addressCode, img: photo.filePath, remark, recordResult: overallResult(projects), projects: items }
}

/** Request body for a new safety check with its first place. */
export function newCheckBody({ photo, ...draft }: Draft) {
  const picture = { img: photo.filePath, imgUrl: photo.fileUrl }
  return { ...draft, ...picture, projects: undefined, address: placeBody({ photo, ...draft }) }
}
export type NewCheckBody = ReturnType<typeof newCheckBody>

/** Request body for a place of an existing safety check. */
export const checkBody = (draft: Draft) => ({
  recordId: draft.recordId!,
  ...(draft.id && { id: draft.id }),
  recordAddressId: draft.id ?? '',
  ...placeBody(draft),
})
export type CheckBody = ReturnType<typeof checkBody>
