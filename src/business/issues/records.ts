import type { IssueRequest } from '@/api/issues'
import type { StoredFile } from '@/api/transfer'
import type { FileKind } from '@/components/files/fileStore'

/** Ids come as texts and as numbers. */
export type Id = string | number

/** A file of an issue: as the file service has kept it, and with an id once it belongs to the issue. */
export interface IssueFile extends StoredFile {
  id?: Id
  filePath: string
  /** Only the app says so: the service keeps pictures and videos in lists of their own, whatever they are called. */
  kind?: FileKind
}

/** Something abnormal in the factory, from its report to its end. */
export interface Issue extends Partial<IssueRequest> {
  id: Id
  questionRequisition?: string
  /** "1" not raised yet, "2" to be claimed, "3" and "4" on the way to whoever deals with it, "5" being handled, "6" handled. */
  status?: string
  statusStr?: string
  sponsorUser?: Id
  sponsorUserStr?: string
  /** Who has it now. */
  responseUser?: Id
  theStartingTime?: string
  /** "Y": the user belongs to those who deal with it, or may assign it. */
  isResponseGroup?: string
  isAdmin?: string
  questionCategoryStr?: string
  questionDetailsStr?: string
  factoryCodeStr?: string
  storehouseCodeStr?: string
  workshopCodeStr?: string
  productionLineCodeStr?: string
  stationCodeStr?: string
  processResult?: string | null
}

/** What was done about an issue. */
export interface IssueHandling {
  dealQuestionDesc: string
  treatmentMeas: string
  /** The cause: a code of the dictionary "questionCategory". */
  abnormal: string
  longTerm: boolean
  processResult: string
  /** In vantrel, what it turned out to be: the id of one of the details of its category. */
  questionDetails?: Id
}

/** Pictures and videos of the request, and with "App" those of the handling. */
export interface IssueFiles {
  imgList?: IssueFile[] | null
  videoList?: IssueFile[] | null
  imgAppList?: IssueFile[] | null
  videoAppList?: IssueFile[] | null
}

/** What somebody has done with an issue. */
export interface IssueStep {
  id?: Id
  createTime?: string
  updatedByStr?: string
  recordDesc?: string
}

// unconfirmed
export interface IssueComment {
  id?: Id
  createTime?: string
  createdByStr?: string
  comment?: string
}
export interface IssueTab {
  name: string
  /** Sent as `headQuery`. */
  value: string
  count?: number
}
export interface IssueUser {
  id: Id
  realName: string
}
