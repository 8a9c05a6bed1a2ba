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

export function draftOf({ img, imgUrl, ...check }: PlaceCheck): Draft {
  // The same whenever they come anew. Problems have no ids, and another inspector may have taken one out.
  const items = (check.projects ?? []).map((item, at) => draftItem(item, item.projectId || `${at} ${item.checkResult}`))
  const projects = [...items.filter(({ projectId }) => projectId), ...items.filter(({ projectId }) => !projectId)]
  return { ...check, photo: { filePath: img || '', fileUrl: (img && imgUrl) || '' }, remark: check.remark ?? '', projects }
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
