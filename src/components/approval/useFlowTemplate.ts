import { ref } from 'vue'
import type { ApplyDetail, PickedUser } from '@/api/workflow'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { usePickList } from '../form/usePickList'

interface Templates {
  list: () => Promise<{ processId: string; processName: string }[] | null | undefined>
  flow: (processId: string) => Promise<Partial<ApplyDetail> | null | undefined>
}

/** The way on which something is sent for approval: one of the templates, the flow that it gives, and who gets a copy. */
export function useFlowTemplate({ list, flow: flowOf }: Templates) {
  const template = ref<Option>()
  const copies = ref<PickedUser[]>([])
  const templates = useReply(list, [])
  void templates.ask()
  const pick = usePickList(templates)
  const flow = useReply(async (processId: string): Promise<ApplyDetail> => {
    const found = await flowOf(processId)
    return { ...found, id: found?.id || processId }
  }, null)

  async function choose() {
    const options = (await pick()).map(({ processId, processName }) => ({ value: processId, label: processName }))
    const chosen = await pickOne('审批模版', options, template.value?.value)
    if (!chosen) return
    template.value = chosen
    void flow.ask(chosen.value)
  }

  return { template, copies, flow, choose }
}
