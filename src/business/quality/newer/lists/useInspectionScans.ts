import { usePdaScan } from '@/kit/device'
import { withdrawQuestion } from '@/kit/notices/dialog'
import { withdrawChoice } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import type { InspectionFolder } from '../kinds'
import type { Inspection } from '../records'
import type { InspectionService, ScanQuery } from '../service'
import { scanQuery } from './inspectionLists'

/** Finds an inspection by its label, scanned with the camera or the scan key. Only the last scan counts. */
export function useInspectionScans(
  folder: InspectionFolder,
  service: InspectionService,
  onFound: (inspection: Inspection) => unknown,
) {
  const scanReply = useReply<Inspection | string | null, ScanQuery>(
    async label => (await service.scanCode(label)).data ?? '未查询到检验任务',
    null,
    result => (typeof result === 'string' ? showError(result) : onFound(result)),
  )
  // An answer that arrives after the user has opened an inspection must not change the list.
  usePage().onHide(scanReply.reset)

  async function find(text: string) {
    const label = scanQuery(folder, text)
    if (!label) return showError('二维码不正确')
    await scanReply.ask(label)
  }
  const scan = usePdaScan(code => {
    // Open questions and pickers belong to the previous state of the list.
    withdrawChoice()
    withdrawQuestion()
    return find(code)
  })

  return { scan, forget: scanReply.reset }
}
