import { requestOf } from '@/components/issues/issueForm'
import { sendAndVerify, useBooking } from '@/kit/booking'
import { waitForLookups } from '@/kit/notices/waitForLookups'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { ignoreReportedError } from '@/kit/reportedError'
import { replyIfNeeded, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { firstFailure } from '@/utils/rules'
import type { IssueEdition } from '../edition'
import { filesToSend } from '../files'
import type { Id } from '../records'
import { storeThenFiles } from '../storeThenFiles'
import { isRequestStored, requestRules, subjectOf, type RequestDraft, type RequestMethod } from './request'

interface RequestOptions {
  /** Id of a request that is already stored. */
  id?: Id
  stored?: Reply<unknown>
  /** Called when the whole draft is stored. */
  markSaved: () => unknown
}

/** Saves or raises an issue: first the request, then its history entry and its files. */
export function useRequest(
  { service, word }: IssueEdition,
  draft: RequestDraft,
  { id: storedId, stored, markSaved }: RequestOptions,
) {
  const { toastAndGoBack } = usePage()
  const book = useBooking()
  let id = storedId
  /** Whether the list of files has to be saved. A new request that has never had any files does not need this call. */
  let needsFileCall = id !== undefined
  let replyMessage = ''

  const saveWithFiles = storeThenFiles(
    async (method: RequestMethod, body: ReturnType<typeof requestOf>) => {
      const isNew = id === undefined
      const reply = isNew
        ? await book(() => service[method](body), subjectOf(body))
        : await sendAndVerify(
            () => service[method]({ ...body, id }),
            async () => {
              const { data } = await service.getSaved({ taskId: id! })
              return !!data && isRequestStored(method, body, data)
            },
          )
      if (isNew && !reply) return undefined
      id ??= reply!.data!.id
      replyMessage = reply?.msg ?? ''
      await service.addStep({ taskId: id, recordDesc: isNew ? '新增' : '更新' }).catch(ignoreReportedError)
      return id
    },
    async taskId => {
      needsFileCall ||= draft.files.length > 0
      if (!needsFileCall) return
      await service.saveFiles({ taskId, fileType: 1, accessoryList: filesToSend(draft.files) })
    },
  )

  const lacksFiles = () => saveWithFiles.isStored(requestOf(draft.form))
  const { run, busy } = useSubmit(
    async (method: RequestMethod) => {
      // Uploads that are still running belong to the request.
      if (!(await waitForLookups())) return
      const fault = firstFailure(requestRules({ word }), draft)
      if (fault) return showError(fault)
      if (!(await saveWithFiles(method, requestOf(draft.form)))) return
      markSaved()
      await toastAndGoBack(replyMessage || '操作成功', { delay: 0 })
    },
    stored && [replyIfNeeded(() => !lacksFiles(), stored)],
  )
  return {
    send: run,
    busy,
    /** Whether a request with this body was stored on this page. */
    isStored: saveWithFiles.isStored,
    /** Question before the user leaves. Undefined for the default question. */
    question: () => (lacksFiles() ? '申请单已保存，附件还没有保存，离开后将丢失。' : undefined),
  }
}
