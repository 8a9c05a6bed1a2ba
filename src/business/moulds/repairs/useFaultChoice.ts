import { usePickList } from '@/components/form/usePickList'
import { pickEntry } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import type { Id, MouldFault } from '../records'
import type { MouldService } from '../service'

/** Lets the user pick what is wrong with a mould. The list is at hand by the time he wants it. */
export function useFaultChoice({ getFaults }: Pick<MouldService, 'getFaults'>) {
  const faults = useReply<MouldFault[]>(async () => (await getFaults({})).data, [])
  void faults.ask()
  const listed = usePickList(faults)
  const optionOf = ({ id, faultName }: MouldFault) => ({ value: String(id), label: faultName })
  return async (chosen: Id) => pickEntry('故障类型', await listed(), optionOf, String(chosen))
}
