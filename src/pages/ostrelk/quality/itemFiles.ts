import { reactive } from 'vue'
import type { ApproveFile } from '@/business/quality/records'
import { quality } from '@/business/quality/service'
import { toast } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { isAlike, mergeForm } from '@/kit/mergeForm'

/** Files of one inspection item. Unsaved changes stay while the user opens other items. */
export function itemFiles(subject: { taskCheckoutId: string; taskItemId: string }) {
  const draft = reactive({ files: [] as ApproveFile[] })
  /** The files as stored by the service. */
  let storedFiles: ApproveFile[] = []
  const stored = useReply<ApproveFile[]>(
    async () => (await quality.getItemFiles(subject)).data ?? [],
    [],
    loadedFiles => {
      mergeForm(draft, { files: storedFiles }, { files: [...loadedFiles] })
      storedFiles = [...loadedFiles]
    },
  )
  void stored.ask()
  return {
    stored,
    draft,
    isUnsaved: () => stored.hasAnswer && !isAlike(draft.files, storedFiles),
    async save() {
      // Reloaded first, so that files added by a colleague are not lost.
      if (!(await stored.reload())) return
      const filesToSave = [...draft.files]
      const { msg } = await quality.saveItemFiles({ ...subject, approveFileList: filesToSave })
      storedFiles = filesToSave
      toast(msg || '保存成功', { icon: 'success' })
    },
  }
}
export type ItemFiles = ReturnType<typeof itemFiles>
