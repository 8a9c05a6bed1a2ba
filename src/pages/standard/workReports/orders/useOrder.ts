import { computed, ref } from 'vue'
import { usePickEntry } from '@/components/form/usePickEntry'
import { scanCode, usePdaScan } from '@/kit/device'
import { withdrawChoice } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { usePageBusy } from '@/kit/submit'
import { readScan } from '@/utils/readScan'
import type { WorkOrder } from '../records'
import { workReports } from '../service'

interface OrderLookup {
  order?: WorkOrder
  /** Why the order cannot be shown. */
  fault?: string
}

interface OrderOptions {
  notFound?: (code: string) => string
  /** Returns why an order cannot be used. Undefined if it can. */
  faultOf?: (order: WorkOrder) => string | undefined
  /** Called before another order is opened. Returns whether unsaved input may be dropped. */
  mayLeave?: () => Promise<boolean>
  /** Whether scanned codes are order numbers. False while another part of the page uses the scanner. */
  takesCodes?: () => boolean
}

export const optionOf = ({ id, orderCode, productName }: WorkOrder) => ({
  label: [orderCode, productName].filter(Boolean).join(' '),
  value: String(id),
})

/** The order of a page. Its number is typed, scanned or picked; only the latest request counts. */
export function useOrder({
  notFound = code => `找不到符合${code}的订单!`,
  faultOf = () => undefined,
  mayLeave = async () => true,
  takesCodes,
}: OrderOptions) {
  /** Text of the search field. */
  const code = ref('')
  const orderReply = Object.assign(
    useReply<OrderLookup | null, string>(
      async sn => {
        const { data } = await workReports.getOrder(sn)
        if (!data?.orderCode) return { fault: notFound(sn) }
        const fault = faultOf(data)
        return fault ? { fault } : { order: data }
      },
      null,
      ({ fault }) => fault && showError(fault, { duration: 2500 }),
    ),
    // A form for the order may be open below.
    { hasForm: true },
  )
  /** Undefined while another order is being looked up. */
  const order = computed(() => (orderReply.hasAnswer ? orderReply.data?.order : undefined))

  let requestCount = 0
  let currentCode = ''
  function switchTo(nextCode: string) {
    requestCount += 1
    code.value = currentCode = nextCode
    if (!nextCode) orderReply.reset()
  }

  /** Looks up an order by its complete number. The current number reloads the order, and keeps all input. */
  async function lookUp(text: string) {
    const nextCode = text.trim()
    const ownRequest = ++requestCount
    const isReload = nextCode === currentCode
    const canSwitch = isReload || (await mayLeave())
    if (ownRequest !== requestCount) return
    if (!canSwitch) return void (code.value = currentCode)
    switchTo(nextCode)
    if (nextCode) await (isReload ? orderReply.reload() : orderReply.ask(nextCode))
  }

  const isBusy = usePageBusy()
  let scanCount = 0
  /** Looks up a scanned order. If the page is sending something, the scan waits until that has ended. */
  async function lookUpScanned(text: string) {
    const ownScan = ++scanCount
    // An open picker would cover the scanned order.
    withdrawChoice()
    while (isBusy()) await new Promise(resolve => setTimeout(resolve, 50))
    if (ownScan === scanCount) await lookUp(readScan(text).text)
  }
  usePdaScan(text => void lookUpScanned(text), takesCodes)

  const pickInProgress = usePickEntry('请选择任务', async () => (await workReports.getOrdersInProgress()).data, optionOf)

  return {
    code,
    orderReply,
    order,
    lookUp,
    /** Closes the order without asking, even if there is unsaved input. */
    clear: () => switchTo(''),
    async scan() {
      const text = await scanCode()
      if (text) await lookUpScanned(text)
    },
    /** Lets the user pick an order in progress. */
    async pick() {
      const pickedOrder = await pickInProgress(order.value && String(order.value.id))
      if (pickedOrder?.orderCode) await lookUp(pickedOrder.orderCode)
    },
  }
}

export type OrderWork = ReturnType<typeof useOrder>
