/*
 * Loads the faults once during setup and returns a function that offers them for picking, with the
 * current fault marked by its id.
 */
import { usePickList } from '@/components/form/usePickList'
import { pickEntry } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import type { Id, MouldFault } from '../records'
import type { MouldService } from '../service'

/** Picker for the fault of a mould. Its list is loaded in advance. */
export function useFaultChoice({ getFaults }: Pick<MouldService, 'getFaults'>) {
  const faults = useReply<MouldFault[]>(async () => (await getFaults({})).data, [])
  void faults.ask()
  const getFaultList = usePickList(faults)
  // Ids become text here and in the call below, so 7 and "7" mean the same fault.
  const optionOf = ({ id, faultName }: MouldFault) => ({ value: String(id), label: faultName })
  return async (faultId: Id) => pickEntry('故障类型', await getFaultList(), optionOf, String(faultId))
}
