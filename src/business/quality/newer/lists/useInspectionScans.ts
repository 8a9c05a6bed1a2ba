import { usePdaScan } from '@/kit/device'
import { withdrawQuestion } from '@/kit/notices/dialog'
import { withdrawChoice } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import type { InspectionFolder } from '../kinds'
import type { Inspection } from '../records'
import type { InspectionService, Scanned } from '../service'
import { scanQuery } from './inspectionLists'

/** Finds an inspection by its label, with the camera or the scan key. Only the last scan counts. */
export function useInspectionScans(folder: InspectionFolder, service: InspectionService, taken: (found: Inspection) => unknown) {
  const scanned = useReply<Inspection | string | null, Scanned>(
    async label => (await service.scanCode(label)).data ?? '未查询到检验任务',
    null,
    found => (typeof found === 'string' ? refuse(found) : taken(found)),
  )
  // Whoever opens an inspection meanwhile finds the list as he left it.
  usePage().onHide(scanned.reset)

  async function find(text: string) {
    const label = scanQuery(folder, text)
    if (!label) return refuse('二维码不正确')
    await scanned.ask(label)
  }
  const scan = usePdaScan(code => {
    // What is open belongs to the list as it was.
    withdrawChoice()
    withdrawQuestion()
    return find(code)
  })

  return { scan, forget: scanned.reset }
}
