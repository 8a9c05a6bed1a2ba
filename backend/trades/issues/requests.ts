import type { IssueRequest } from '@/api/issues'
import type { IssueFile } from '@/business/issues/records'
import { refuse } from '../../answers'
import type { Trade, UserCall } from '../../factory'
import { choicesBelow } from '../../issues/choices'

type Sent = IssueRequest & { id?: string }
interface SentFiles {
  taskId: string
  fileType: number
  accessoryList?: IssueFile[]
}

const isVideo = ({ fileName }: IssueFile) => /\.(mp4|mov|webm)$/i.test(fileName)

/** What people report, with its pictures and videos. */
export const issueRequests: Trade = ({ newId, reportedIssues }) => {
  /** Until somebody claims it, whoever has raised it may still mend it. `status`: what it becomes. */
  const write =
    (status: string, changeable: string[]) =>
    ({ id, ...request }: Sent, { user }: UserCall) => {
      const { questionCategory, questionDetails } = request
      if (!choicesBelow.details(questionCategory).some(({ code }) => code === String(questionDetails)))
        return refuse(400, '请选择类别和明细')
      if (!id) return { id: reportedIssues.add({ sponsor: user, status, request }).id }
      const known = reportedIssues.find(id)
      if (known?.sponsor !== user) return refuse(400, '申请单不存在')
      if (!changeable.includes(known.status)) return refuse(400, '申请单已发起，不能修改')
      Object.assign(known, { request, status })
      return { id }
    }

  return {
    'questionTask/insertPm': write('2', ['1', '2']),
    'questionTask/insertSavePm': write('1', ['1']),
    /** They take the place of those that were there. */
    'questionTask/insertImg': ({ taskId, fileType, accessoryList = [] }: SentFiles, { user }) => {
      const issue = reportedIssues.find(taskId)
      const isMine = fileType === 1 ? issue?.sponsor === user : issue?.responders.includes(user)
      if (!issue || !isMine) return refuse(400, '申请单不存在')
      if (accessoryList.some(({ filePath }) => !filePath)) return refuse(400, '附件不存在')
      issue.files[fileType] = accessoryList.map(file => ({ ...file, id: file.id ?? newId('issueFile') }))
    },
    'questionTask/queryGroupImgApp': ({ taskId }: { taskId: string }) => {
      const { 1: requested = [], 3: handled = [] } = reportedIssues.find(taskId)?.files ?? {}
      return {
        imgList: requested.filter(file => !isVideo(file)),
        videoList: requested.filter(isVideo),
        imgAppList: handled.filter(file => !isVideo(file)),
        videoAppList: handled.filter(isVideo),
      }
    },
  }
}
