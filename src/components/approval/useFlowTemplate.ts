import { ref } from 'vue'
import type { ApplyDetail, PickedUser } from '@/api/workflow'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { useReply } from '@/kit/reply'
import { isSameId } from '@/utils/tool'
import { usePickList } from '../form/usePickList'

interface Template {
  processId: string
  processName: string
}

/** Who knows on which ways something can be sent for approval. */
export interface FlowTemplates {
  list: () => Promise<Template[] | null | undefined>
  flow: (processId: string) => Promise<Partial<ApplyDetail> | null | undefined>
  /** The way on which it went before, if it did. */
  usual?: () => Promise<string | undefined>
}

const optionOf = ({ processId, processName }: Template): Option => ({ value: processId, label: processName })

/**
 * The way on which something is sent for approval: one of the templates, the flow that it gives, and who gets a copy. `title`: what
 * the page calls the templates.
 */
export function useFlowTemplate({ list, flow: flowOf, usual }: FlowTemplates, title = '审批模版') {
  const template = ref<Option>()
  const copies = ref<PickedUser[]>([])
  const templates = useReply(list, [])
  const listed = templates.ask()
  const pick = usePickList(templates)
  /** It is about what is sent, and stays when another way is chosen, also when that one does not come. */
  let remark: string | undefined
  const flow = useReply(async (processId: string): Promise<ApplyDetail> => {
    if (flow.data) remark = flow.data.submitRemark
    const found = await flowOf(processId)
    return { ...found, id: found?.id || processId, submitRemark: remark ?? found?.submitRemark }
  }, null)

  async function choose() {
    const options = (await pick()).map(optionOf)
    const chosen = await pickOne(title, options, template.value?.value)
    if (chosen) take(chosen)
  }
  function take(chosen: Option) {
    template.value = chosen
    void flow.ask(chosen.value)
  }

  const before = useReply<string | undefined>(
    async () => usual?.(),
    undefined,
    async processId => {
      await listed
      const known = templates.data.find(entry => isSameId(entry.processId, processId))
      // The user may have chosen by himself by now.
      if (known && !template.value) take(optionOf(known))
    },
  )
  void before.ask()

  /** What goes along, and who gets a copy. Only what the user sees here: without its flow, a template shows nothing. */
  function sentAlong() {
    const { nodes, submitRemark } = flow.data ?? {}
    return nodes?.length
      ? { submitRemark: submitRemark ?? '', ccUserList: copies.value.map(({ account }) => account) }
      : { submitRemark: '', ccUserList: [] }
  }

  /** Whether the user would lose something here, whether he sees it just now or not. */
  const isEntered = () => !!(flow.data ? flow.data.submitRemark : remark) || copies.value.length > 0

  return { template, copies, flow, choose, sentAlong, isEntered }
}
