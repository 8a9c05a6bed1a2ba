import { requestOf } from '@/components/issues/issueForm'
import { sendAndLook, useBooking } from '@/kit/booking'
import { settled } from '@/kit/notices/settled'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { ignoreRefusal } from '@/kit/refused'
import { neededIf, type Reply } from '@/kit/reply'
import { useSubmit } from '@/kit/submit'
import { firstFailure } from '@/utils/rules'
import type { IssueEdition } from '../edition'
import { sentFiles } from '../files'
import type { Id } from '../records'
import { storeThenFiles } from '../thenFiles'
import { hasTaken, requestRules, subjectOf, type RequestDraft, type RequestWay } from './request'

interface Kept {
  /** Of a request that was saved before. */
  id?: Id
  stored?: Reply<unknown>
  /** The service has all that was entered. */
  wasKept: () => unknown
}

/** Keeps or raises what was entered: first the request, then its record and its files. */
export function useRequest({ service, word }: IssueEdition, draft: RequestDraft, { id: knownId, stored, wasKept }: Kept) {
  const { leaveWith } = usePage()
  const book = useBooking()
  let id = knownId
  /** A new one without files needs no call for them, unless some were sent before. */
  let mayHaveFiles = id !== undefined
  let told = ''

  const send = storeThenFiles(
    async (way: RequestWay, body: ReturnType<typeof requestOf>) => {
      const isNew = id === undefined
      const reply = isNew
        ? await book(() => service[way](body), subjectOf(body))
        : await sendAndLook(
            () => service[way]({ ...body, id }),
            async () => {
              const { data } = await service.getSaved({ taskId: id! })
              return !!data && hasTaken(way, body, data)
            },
          )
      if (isNew && !reply) return undefined
      id ??= reply!.data!.id
      told = reply?.msg ?? ''
      await service.addStep({ taskId: id, recordDesc: isNew ? '新增' : '更新' }).catch(ignoreRefusal)
      return id
    },
    async taskId => {
      mayHaveFiles ||= draft.files.length > 0
      if (!mayHaveFiles) return
      await service.saveFiles({ taskId, fileType: 1, accessoryList: sentFiles(draft.files) })
    },
  )

  const lacksFiles = () => send.isStored(requestOf(draft.form))
  const { run, busy } = useSubmit(
    async (way: RequestWay) => {
      // A picture that is still on its way belongs to what is sent.
      if (!(await settled())) return
      const fault = firstFailure(requestRules({ word }), draft)
      if (fault) return refuse(fault)
      if (!(await send(way, requestOf(draft.form)))) return
      wasKept()
      await leaveWith(told || '操作成功', { delay: 0 })
    },
    stored && [neededIf(() => !lacksFiles(), stored)],
  )
  return {
    send: run,
    busy,
    /** The user has stored that request here. */
    isStored: send.isStored,
    /** What he is asked before he leaves; nothing: as everywhere. */
    question: () => (lacksFiles() ? '申请单已保存，附件还没有保存，离开后将丢失。' : undefined),
  }
}
