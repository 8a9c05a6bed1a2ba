import { computed, ref } from 'vue'
import { showError } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { isSameId } from '@/utils/tool'
import type { Id, StationOrder } from '../records'
import { workReports, type StationLabel } from '../service'

/** Whether the previous step has to be reported first. */
export const isBlocked = ({ seqControlFlag }: StationOrder) => String(seqControlFlag) === '0'

/** The orders in production at a scanned station. The user selects one, and opens it to report work. */
export function useStationOrders() {
  const station = ref<StationLabel>()
  const search = ref('')
  const selectedId = ref<Id>()
  const isOpen = ref(false)
  let isNewStation = false

  const reply = Object.assign(
    useReply<StationOrder[], StationLabel>(
      async label => (await workReports.getStationOrders(label)).data ?? [],
      [],
      orders => {
        const [first, ...others] = orders
        const isOnlyChoice = isNewStation && first && !others.length && !isBlocked(first)
        isNewStation = false
        if (isOnlyChoice) {
          select(first)
          isOpen.value = true
        }
        // The open order has left the station.
        else if (isOpen.value && !selectedOrder()) clear()
      },
    ),
    // A report may be open below the list.
    { hasForm: true },
  )

  const selectedOrder = () => reply.data.find(({ id }) => isSameId(id, selectedId.value))
  const select = ({ id }: StationOrder) => void (selectedId.value = id)
  const clear = () => {
    search.value = ''
    selectedId.value = undefined
    isOpen.value = false
  }

  return {
    station,
    reply,
    search,
    matchingOrders: computed(() =>
      reply.data.filter(({ orderCode, productName, productSpec }) =>
        [orderCode, productName, productSpec].some(text => String(text ?? '').includes(search.value)),
      ),
    ),
    openOrder: computed(() => (isOpen.value ? selectedOrder() : undefined)),
    isSelected: ({ id }: StationOrder) => isSameId(id, selectedId.value),
    select,
    /** Filters the orders. The selection is cleared, since the filter may hide it. */
    filterBy(text: string) {
      search.value = text
      selectedId.value = undefined
    },
    open() {
      const orderToOpen = selectedOrder()
      if (!orderToOpen || isBlocked(orderToOpen)) return showError('请选择报工数据')
      isOpen.value = true
    },
    close: () => void (isOpen.value = false),
    /** Loads the orders of a station. Without a label, no station is open. */
    async openStation(label?: StationLabel) {
      clear()
      station.value = label
      isNewStation = true
      // Removes the orders of the previous station at once.
      reply.reset()
      if (label) await reply.ask(label)
    },
  }
}

export type StationOrders = ReturnType<typeof useStationOrders>
