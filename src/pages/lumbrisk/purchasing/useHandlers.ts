/*
 * Fetches the selectable people, offers them by name and writes the chosen one into the record
 * that the caller passes in.
 */
import { usePickList } from '@/components/form/usePickList'
import { pickOne } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { service, type HandledBy, type Handler } from './service'

/** Lets the user select the person who handles an arrival. */
export function useHandlers() {
  const handlers = useReply<Handler[]>(async () => (await service.queryAllList()).data, [])
  const pick = usePickList(handlers)

  return async function chooseHandler(record: HandledBy) {
    const options = (await pick()).map(({ userCode, userName }) => ({ value: userCode, label: userName }))
    const handler = await pickOne('经办人', options, record.purchaserId)
    // The record is changed in place, with id and name set together so that they match. Without a
    // selection, both stay.
    if (handler) Object.assign(record, { purchaserId: handler.value, purchaser: handler.label })
  }
}
