/*
 * Offers the loaded handlers by name, with the record's present `purchaserId` passed along, and
 * writes the choice back into that same record.
 */
import { usePickList } from '@/components/form/usePickList'
import { pickOne } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { service, type Handled, type Handler } from './service'

/** Lets the user pick who takes care of an arrival. */
export function useHandlers() {
  const handlers = useReply<Handler[]>(async () => (await service.queryAllList()).data, [])
  const pick = usePickList(handlers)

  return async function chooseHandler(record: Handled) {
    const options = (await pick()).map(({ userCode, userName }) => ({ value: userCode, label: userName }))
    const chosen = await pickOne('经办人', options, record.purchaserId)
    // Id and name change together, so they can't disagree; without a choice the record stays as it
    // was.
    if (chosen) Object.assign(record, { purchaserId: chosen.value, purchaser: chosen.label })
  }
}
