import { computed, ref } from 'vue'
import { usePickEntry } from '@/components/form/usePickEntry'
import { scanCode, usePdaScan } from '@/kit/device'
import { withdrawChoice } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { usePageBusy } from '@/kit/submit'
import { readScan } from '@/utils/readScan'
import type { WorkOrder } from '../records'
import { workReports } from '../service'

interface Looked {
  order?: WorkOrder
  /** Why it cannot be shown. */
  fault?: string
}

interface Ways {
  notFound?: (code: string) => string
  /** Why an order is not taken. */
  faultOf?: (order: WorkOrder) => string | undefined
  /** The order changes, and something on the page may be lost with the one before. */
  mayLeave?: () => Promise<boolean>
  /** False: something else on the page takes the codes. */
  takesCodes?: () => boolean
}

export const optionOf = ({ id, orderCode, productName }: WorkOrder) => ({
  label: [orderCode, productName].filter(Boolean).join(' '),
  value: String(id),
})

/** The order that a page is about: its number is typed or scanned, or it is picked. The last wish counts. */
export function useOrder({
  notFound = code => `找不到符合${code}的订单!`,
  faultOf = () => undefined,
  mayLeave = async () => true,
  takesCodes,
}: Ways) {
  /** What stands in the field. */
  const code = ref('')
  const looked = Object.assign(
    useReply<Looked | null, string>(
      async sn => {
        const { data } = await workReports.getOrder(sn)
        if (!data?.orderCode) return { fault: notFound(sn) }
        const fault = faultOf(data)
        return fault ? { fault } : { order: data }
      },
      null,
      ({ fault }) => fault && refuse(fault, { duration: 2500 }),
    ),
    // Below the order stands what is entered for it.
    { holdsWork: true },
  )
  /** None while another one is looked up. */
  const order = computed(() => (looked.isKnown ? looked.data?.order : undefined))

  let wishes = 0
  let shown = ''
  function turnTo(wanted: string) {
    wishes += 1
    code.value = shown = wanted
    if (!wanted) looked.reset()
  }

  /** Looks an order up by its whole number. The same once more is a wish for news, and loses nothing. */
  async function look(text: string) {
    const wanted = text.trim()
    const mine = ++wishes
    const isSame = wanted === shown
    const mayGo = isSame || (await mayLeave())
    if (mine !== wishes) return
    if (!mayGo) return void (code.value = shown)
    turnTo(wanted)
    if (wanted) await (isSame ? looked.again() : looked.ask(wanted))
  }

  const isBusy = usePageBusy()
  let scans = 0
  /** Scanned while the page sends something, it waits for what comes of that. */
  async function lookScanned(text: string) {
    const mine = ++scans
    // What he was about to pick would lie above what he has scanned.
    withdrawChoice()
    while (isBusy()) await new Promise(resolve => setTimeout(resolve, 50))
    if (mine === scans) await look(readScan(text).text)
  }
  usePdaScan(text => void lookScanned(text), takesCodes)

  const pickInProgress = usePickEntry('请选择任务', async () => (await workReports.getOrdersInProgress()).data, optionOf)

  return {
    code,
    looked,
    order,
    look,
    /** Turns to none, also where something was entered. */
    clear: () => turnTo(''),
    async scan() {
      const text = await scanCode()
      if (text) await lookScanned(text)
    },
    /** Lets the user pick one of those in progress. */
    async pick() {
      const picked = await pickInProgress(order.value && String(order.value.id))
      if (picked?.orderCode) await look(picked.orderCode)
    },
  }
}

export type OrderWork = ReturnType<typeof useOrder>
