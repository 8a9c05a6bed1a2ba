import { queryApplyDetail } from '@/api/workflow'
import { useReply } from '@/kit/reply'

/** The application that a page shows, by its process instance. */
export function useApplication(id: string) {
  const application = useReply(async () => {
    const { data } = await queryApplyDetail({ id })
    // What is gone comes as nothing or as an empty record.
    return data?.id ? data : undefined
  }, undefined)
  void application.ask()
  return application
}
