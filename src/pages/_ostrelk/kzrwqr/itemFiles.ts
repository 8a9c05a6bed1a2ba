import { reactive } from 'vue'
import type { ApproveFile } from '@/business/quality/records'
import { quality } from '@/business/quality/service'
import { toast } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { isAlike, renewTyped } from '@/kit/typed'

/** The files of one item. They are kept while the user looks at others, and sent when he says so. */
export function itemFiles(subject: { taskCheckoutId: string; taskItemId: string }) {
  const shown = reactive({ files: [] as ApproveFile[] })
  /** What the service has of them. */
  let kept: ApproveFile[] = []
  const stored = useReply<ApproveFile[]>(
    async () => (await quality.getItemFiles(subject)).data ?? [],
    [],
    found => {
      renewTyped(shown, { files: kept }, { files: [...found] })
      kept = [...found]
    },
  )
  void stored.ask()
  return {
    stored,
    shown,
    isUnsaved: () => stored.isKnown && !isAlike(shown.files, kept),
    async save() {
      // Those that a colleague has added go along.
      if (!(await stored.again())) return
      const sent = [...shown.files]
      const { msg } = await quality.saveItemFiles({ ...subject, approveFileList: sent })
      kept = sent
      toast(msg || '保存成功', { icon: 'success' })
    },
  }
}
export type ItemFiles = ReturnType<typeof itemFiles>
