/*
 * Stores reports of issues and the files attached to them. A report without an id creates an
 * issue; one with an id overwrites the request of an existing issue, if the caller is its sponsor
 * and the status still allows it. Files are saved separately under the id of the issue, so the
 * report has to exist first.
 */
import type { IssueRequest } from '@/api/issues'
import type { IssueFile } from '@/business/issues/records'
import { refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import { choicesBelow } from '../../issues/choices'

type IssueBody = IssueRequest & { id?: string }
interface FilesBody {
  taskId: string
  fileType: number
  accessoryList?: IssueFile[]
}

/**
 * Decided by the file extension alone, in upper or lower case. Files with other extensions are
 * listed as pictures.
 */
const isVideo = ({ fileName }: IssueFile) => /\.(mp4|mov|webm)$/i.test(fileName)

/** Reports of issues, with their pictures and videos. */
export const issueRequests: Trade = ({ newId, reportedIssues }) => {
  /** Handler that saves a report and sets `status`. The reporter can change it until somebody claims the issue. */
  const saveRequest =
    (status: string, allowedStatuses: string[]) =>
    ({ id, ...request }: IssueBody, { user }: UserCall) => {
      const { questionCategory, questionDetails } = request
      // The detail must belong to the chosen category. It is compared as text because the choices
      // hand out numeric ids, while the codes are strings.
      if (!choicesBelow.details(questionCategory).some(({ code }) => code === String(questionDetails)))
        return refuse(400, '请选择类别和明细')
      // A new report takes the target status directly: '2' when submitted, '1' when only saved.
      if (!id) return { id: reportedIssues.add({ sponsor: user, status, request }).id }
      const storedIssue = reportedIssues.findIssue(id)
      // A missing issue also fails this comparison, so it gets the same answer as an issue of
      // somebody else.
      if (storedIssue?.sponsor !== user) return refuse(400, '申请单不存在')
      // A submitted report at '2' can be submitted again, but no longer saved with status '1',
      // which would take it back.
      if (!allowedStatuses.includes(storedIssue.status)) return refuse(400, '申请单已发起，不能修改')
      Object.assign(storedIssue, { request, status })
      return { id }
    }

  return {
    'questionTask/insertPm': saveRequest('2', ['1', '2']),
    'questionTask/insertSavePm': saveRequest('1', ['1']),
    /** Replaces the stored files. */
    'questionTask/insertImg': ({ taskId, fileType, accessoryList = [] }: FilesBody, { user }) => {
      const issue = reportedIssues.findIssue(taskId)
      // Files of type 1 belong to the sponsor of the issue, those of other types to its
      // responders.
      const isMine = fileType === 1 ? issue?.sponsor === user : issue?.responders.includes(user)
      if (!issue || !isMine) return refuse(400, '申请单不存在')
      if (accessoryList.some(({ filePath }) => !filePath)) return refuse(400, '附件不存在')
      // The new list replaces that type only. Known files keep their id, new ones get one, and an
      // empty list removes the files of the type.
      issue.files[fileType] = accessoryList.map(file => ({ ...file, id: file.id ?? newId('issueFile') }))
    },
    'questionTask/queryGroupImgApp': ({ taskId }: { taskId: string }) => {
      // Type 1 holds the files of the report and type 3 those of the handling. An unknown issue
      // yields four empty lists, not a refusal.
      const { 1: requestFiles = [], 3: handlingFiles = [] } = reportedIssues.findIssue(taskId)?.files ?? {}
      return {
        imgList: requestFiles.filter(file => !isVideo(file)),
        videoList: requestFiles.filter(isVideo),
        imgAppList: handlingFiles.filter(file => !isVideo(file)),
        videoAppList: handlingFiles.filter(isVideo),
      }
    },
  }
}
