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

/** Source of approval templates and their flows. */
export interface FlowTemplates {
  list: () => Promise<Template[] | null | undefined>
  flow: (processId: string) => Promise<Partial<ApplyDetail> | null | undefined>
  previousProcessId?: () => Promise<string | undefined>
}

const optionOf = ({ processId, processName }: Template): Option => ({ value: processId, label: processName })

/** Selection of an approval template, with its flow and the copy recipients. `title`: title of the template picker. */
export function useFlowTemplate({ list, flow: flowOf, previousProcessId }: FlowTemplates, title = '审批模版') {
  const template = ref<Option>()
  const copies = ref<PickedUser[]>([])
  const templates = useReply(list, [])
  const templatesLoaded = templates.ask()
  const loadTemplates = usePickList(templates)
  /** Remark of the user. It is kept when another template is selected, even if the flow of that one cannot be loaded. */
  let remark: string | undefined
  const flow = useReply(async (processId: string): Promise<ApplyDetail> => {
    if (flow.data) remark = flow.data.submitRemark
    const detail = await flowOf(processId)
    return { ...detail, id: detail?.id || processId, submitRemark: remark ?? detail?.submitRemark }
  }, null)

  async function choose() {
    const options = (await loadTemplates()).map(optionOf)
    const selectedOption = await pickOne(title, options, template.value?.value)
    if (selectedOption) selectTemplate(selectedOption)
  }
  function selectTemplate(option: Option) {
    template.value = option
    void flow.ask(option.value)
  }

  const usualTemplate = useReply<string | undefined>(
    async () => previousProcessId?.(),
    undefined,
    async processId => {
      await templatesLoaded
      const usualEntry = templates.data.find(entry => isSameId(entry.processId, processId))
      // The user may have selected a template meanwhile.
      if (usualEntry && !template.value) selectTemplate(optionOf(usualEntry))
    },
  )
  void usualTemplate.ask()

  /** Remark and copy recipients for the request. Empty while no flow is shown, since the user then sees neither of them. */
  function remarkAndCopies() {
    const { nodes, submitRemark } = flow.data ?? {}
    return nodes?.length
      ? { submitRemark: submitRemark ?? '', ccUserList: copies.value.map(({ account }) => account) }
      : { submitRemark: '', ccUserList: [] }
  }

  /** Whether a remark or copy recipients were entered, even if they are hidden at the moment. */
  const hasInput = () => !!(flow.data ? flow.data.submitRemark : remark) || copies.value.length > 0

  return { template, copies, flow, choose, remarkAndCopies, hasInput }
}
