import { queryApplyDetail, type ApplyDetail } from '@/api/workflow'
import { useReply } from '@/kit/reply'

const fromWorkflow = async (id: string) => (await queryApplyDetail({ id })).data

/** Loads an application by its process instance. `load`: loads it from the service of a trade instead. */
export function useApplication(id: string, load: (id: string) => Promise<ApplyDetail | null | undefined> = fromWorkflow) {
  const application = useReply(async () => {
    const detail = await load(id)
    // For a deleted application the service sends null or an empty record.
    return detail?.id ? detail : undefined
  }, undefined)
  void application.ask()
  return application
}
