import type { ApproveFile } from '@/business/quality/records'
import { quality } from '@/business/quality/service'
import { toast } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { isAlike } from '@/kit/typed'

/** The files of one item. They are kept while the user looks at others, and sent when he says so. */
export function itemFiles(subject: { taskCheckoutId: string; taskItemId: string }) {
  /** What the service has of them. */
  let kept: ApproveFile[] = []
  const files = useReply<ApproveFile[]>(
    async () => (await quality.getItemFiles(subject)).data,
    [],
    found => (kept = [...found]),
  )
  void files.ask()
  return {
    files,
    isUnsaved: () => files.state === 'answered' && !isAlike(files.data, kept),
    async save() {
      const sent = files.data
      const { msg } = await quality.saveItemFiles({ ...subject, approveFileList: sent })
      kept = [...sent]
      toast(msg || '保存成功', { icon: 'success' })
    },
  }
}
export type ItemFiles = ReturnType<typeof itemFiles>
