import { hasPrinter } from '@/components/printing/usePrint'
import type { PurchaseArrival } from '@/business/purchasing/records'
import { usePrintDocument } from '@/components/printing/usePrintDocument'
import { askUser } from '@/kit/notices/dialog'
import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { service } from './service'

/**
 * Returns a function that ends a delivery: a handheld with a printer stays on the page and offers to print the batch labels, any
 * other device leaves the page.
 */
export function useBatchLabels() {
  const { toastAndGoBack } = usePage()
  // unconfirmed: the path
  const { print } = usePrintDocument(service, {
    title: '批次打印',
    scene: 'APP到货单详情打印批次码',
    path: '/mc/purchaseArrival/printAppBatchNo/',
  })

  /** `renew`: reloads the page, and returns the arrival. */
  return async function finishWithLabels(text: string, renew: () => Promise<PurchaseArrival | null | undefined>) {
    if (!(await hasPrinter())) return toastAndGoBack(text)
    toast(text, { icon: 'success', duration: 1000 })
    const [arrival] = await Promise.all([renew(), new Promise(resolve => setTimeout(resolve, 1000))])
    if (arrival && (await askUser(`到货单：${arrival.arrivalNo}`, '批次打印', '打印'))) await print(arrival.id)
  }
}
