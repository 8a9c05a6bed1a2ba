import { hasPrinter } from '@/components/printing/usePrint'
import type { PurchaseArrival } from '@/business/purchasing/records'
import { usePrintDocument } from '@/components/printing/usePrintDocument'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { service } from './service'

/** After goods have come in: a handheld with a printer stays on the page and offers the labels of their batches. */
export function useBatchLabels() {
  const { leaveWith } = usePage()
  // unconfirmed
  const { print } = usePrintDocument(service, {
    title: '批次打印',
    scene: 'APP到货单详情打印批次码',
    path: '/mc/purchaseArrival/printAppBatchNo/',
  })

  /** `renew`: begins the page anew, and says which arrival it was. */
  return async function goOn(text: string, renew: () => Promise<PurchaseArrival | null | undefined>) {
    if (!(await hasPrinter())) return leaveWith(text)
    toast(text, { icon: 'success', duration: 1000 })
    const [arrival] = await Promise.all([renew(), new Promise(resolve => setTimeout(resolve, 1000))])
    if (arrival && (await askUser(`到货单：${arrival.arrivalNo}`, '批次打印', '打印'))) await print(arrival.id)
  }
}
