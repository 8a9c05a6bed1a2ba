import type { IssueRequest } from '@/api/issues'
import type { StoredFile } from '@/api/transfer'
import type { FileKind } from '@/components/files/fileStore'

/** The service sends ids as strings and as numbers. */
export type Id = string | number

/** A file of an issue. It has an id once it is saved with the issue. */
export interface IssueFile extends StoredFile {
  id?: Id
  filePath: string
  /** Set by the app. The service has separate lists for pictures and videos, so the name of the file does not matter. */
  kind?: FileKind
}

/** A problem in the factory, from its report until it is closed. */
export interface Issue extends Partial<IssueRequest> {
  id: Id
  questionRequisition?: string
  /** "1" not raised yet, "2" unclaimed, "3" claimed or assigned, "4" responded to, "5" being handled, "6" handled, "7" closed. */
  status?: string
  statusStr?: string
  sponsorUser?: Id
  sponsorUserStr?: string
  /** Id of the user to whom the issue is assigned. */
  responseUser?: Id
  theStartingTime?: string
  /** "Y" if the user may handle the issue. */
  isResponseGroup?: string
  /** "Y" if the user may assign the issue. */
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
  /** Only in vantrel: id of the category detail that the handling has found. */
  questionDetails?: Id
}

/** Pictures and videos of the report. The lists with "App" in their names belong to the handling. */
export interface IssueFiles {
  imgList?: IssueFile[] | null
  videoList?: IssueFile[] | null
  imgAppList?: IssueFile[] | null
  videoAppList?: IssueFile[] | null
}

/** An entry in the history of an issue. */
export interface IssueStep {
  id?: Id
  createTime?: string
  updatedByStr?: string
  recordDesc?: string
}

// unconfirmed: the fields of comments, tabs and users
export interface IssueComment {
  id?: Id
  createTime?: string
  createdByStr?: string
  comment?: string
}
export interface IssueTab {
  name: string
  /** Value of `headQuery` that lists the issues of this tab. */
  value: string
  count?: number
}
export interface IssueUser {
  id: Id
  realName: string
}
