import { queryApplyDetail, type ApplyDetail } from '@/api/workflow'
import { useReply } from '@/kit/reply'

const fromWorkflow = async (id: string) => (await queryApplyDetail({ id })).data

/** The application that a page shows, by its process instance. `find`: where the service of a trade knows it. */
export function useApplication(id: string, find: (id: string) => Promise<ApplyDetail | null | undefined> = fromWorkflow) {
  const application = useReply(async () => {
    const found = await find(id)
    // What is gone comes as nothing or as an empty record.
    return found?.id ? found : undefined
  }, undefined)
  void application.ask()
  return application
}
