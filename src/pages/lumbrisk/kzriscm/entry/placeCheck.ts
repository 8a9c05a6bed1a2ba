import { isAlike } from '@/kit/typed'
import { filledIn } from '@/utils/sparse'
import { randomLenNum } from '@/utils/tool'
import type { Photo } from './photos'
import { overallResult, resultOf, type CheckItem, type CheckResult, type PlaceCheck, type Problem } from '../records'

export interface DraftItem extends Problem {
  row_id: string
  projectId: string
  projectName: string
  recordResult: CheckResult
}

/** The check of a place that somebody is about to enter. */
export interface PlaceEntry {
  check: PlaceCheck
  /** As it is by now. */
  find: () => Promise<PlaceCheck | null | undefined>
}

/** The check of a place while it is entered: what is looked at there, and then the problems that were added. */
export type Draft = Omit<PlaceCheck, 'projects' | 'img' | 'imgUrl'> & {
  photo: Pick<Photo, 'filePath' | 'fileUrl'>
  remark: string
  projects: DraftItem[]
}

const noProblem = (): Problem => ({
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
  const start = { projectId: '', projectName: '', ...noProblem(), ...filledIn(item) }
  return { ...start, ...(recordResult === 'NORMAL' && noProblem()), recordResult, row_id }
}

/** Problems have no ids: each is known by what it says, and where several say the same, by which of them it is. */
function problemKeys() {
  const counts = new Map<unknown, number>()
  return ({ checkResult }: CheckItem) => {
    const count = (counts.get(checkResult) ?? 0) + 1
    counts.set(checkResult, count)
    return `${count} ${checkResult}`
  }
}

export function draftOf({ img, imgUrl, ...check }: PlaceCheck): Draft {
  // The same whenever they come anew, in whatever order, and also when another inspector has taken one out.
  const keyOf = problemKeys()
  const items = (check.projects ?? []).map(item => draftItem(item, item.projectId || keyOf(item)))
  const projects = [...items.filter(({ projectId }) => projectId), ...items.filter(({ projectId }) => !projectId)]
  return { ...check, photo: { filePath: img || '', fileUrl: (img && imgUrl) || '' }, remark: check.remark ?? '', projects }
}

/** What is said of a problem. The names of its category and level follow from their codes. */
const said = [
  'checkResult',
  'problemCategoryId',
  'problemLevelCode',
  'handleMeasure',
  'handleResult',
  'violatorsName',
  'rectificationPersonName',
] as const
const saysTheSame = (one: Problem, other: Problem) => said.every(name => isAlike(one[name], other[name]))

/** What was entered here and came to be `stored`, such as by a call whose answer was lost, is that problem from then on. */
export function recognizeStored(entered: DraftItem[], stored: DraftItem[]) {
  const isIn = (items: DraftItem[], { row_id }: DraftItem) => items.some(item => item.row_id === row_id)
  for (const item of entered.filter(one => !isIn(stored, one))) {
    const like = stored.find(one => !isIn(entered, one) && saysTheSame(one, item))
    if (like) item.row_id = like.row_id
  }
}

export const newProblem = (): DraftItem => draftItem({}, randomLenNum(5, true))

export const judge = (item: DraftItem, recordResult: CheckResult) =>
  Object.assign(item, recordResult === 'NORMAL' && noProblem(), { recordResult })

/** What has to be said of each problem. */
export const needed = {
  checkResult: '问题描述',
  problemCategoryId: '问题分类',
  problemLevelCode: '问题等级',
  violatorsName: '违章人员',
} as const

export const isMissing = (item: DraftItem, field: keyof typeof needed) =>
  item.recordResult === 'ABNORMAL' && !String(item[field]).trim()

export const isComplete = ({ projects }: Draft) =>
  !projects.some(item => (Object.keys(needed) as (keyof typeof needed)[]).some(field => isMissing(item, field)))

function checked({ addressId, addressCode, photo, remark, projects }: Draft) {
  const sent = projects.map((item, index) => ({ ...item, row_id: undefined, index }))
  return { addressId, addressCode, img: photo.filePath, remark, recordResult: overallResult(projects), projects: sent }
}

/** A safety check that begins with this place. */
export function newCheckBody({ photo, ...draft }: Draft) {
  const picture = { img: photo.filePath, imgUrl: photo.fileUrl }
  return { ...draft, ...picture, projects: undefined, address: checked({ photo, ...draft }) }
}
export type NewCheckBody = ReturnType<typeof newCheckBody>

/** A place of a safety check that is there already. */
export const checkBody = (draft: Draft) => ({
  recordId: draft.recordId!,
  ...(draft.id && { id: draft.id }),
  recordAddressId: draft.id ?? '',
  ...checked(draft),
})
export type CheckBody = ReturnType<typeof checkBody>
