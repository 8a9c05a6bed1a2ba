import { computed, ref } from 'vue'
import { refuse } from '@/kit/notices/toast'
import { useReply } from '@/kit/reply'
import { isSameId } from '@/utils/tool'
import type { Id, StationOrder } from '../records'
import { workReports, type StationLabel } from '../service'

/** Nobody has reported on the step before. */
export const isHeldBack = ({ seqControlFlag }: StationOrder) => String(seqControlFlag) === '0'

/** The orders in production at a station, one of them marked, and open once somebody reports on it. */
export function useStationOrders() {
  const station = ref<StationLabel>()
  const search = ref('')
  const marked = ref<Id>()
  const isOpen = ref(false)
  let isNew = false

  const reply = Object.assign(
    useReply<StationOrder[], StationLabel>(
      async label => (await workReports.getStationOrders(label)).data ?? [],
      [],
      found => {
        const [first, ...others] = found
        const opensAtOnce = isNew && first && !others.length && !isHeldBack(first)
        isNew = false
        if (opensAtOnce) {
          mark(first)
          isOpen.value = true
        }
        // It has left the station.
        else if (isOpen.value && !order()) clear()
      },
    ),
    // Below it stands what somebody reports.
    { holdsWork: true },
  )

  const order = () => reply.data.find(({ id }) => isSameId(id, marked.value))
  const mark = ({ id }: StationOrder) => void (marked.value = id)
  const clear = () => {
    search.value = ''
    marked.value = undefined
    isOpen.value = false
  }

  return {
    station,
    reply,
    search,
    shown: computed(() =>
      reply.data.filter(({ orderCode, productName, productSpec }) =>
        [orderCode, productName, productSpec].some(text => String(text ?? '').includes(search.value)),
      ),
    ),
    opened: computed(() => (isOpen.value ? order() : undefined)),
    isMarked: ({ id }: StationOrder) => isSameId(id, marked.value),
    mark,
    /** What is marked is in sight. */
    find(text: string) {
      search.value = text
      marked.value = undefined
    },
    open() {
      const wanted = order()
      if (!wanted || isHeldBack(wanted)) return refuse('请选择报工数据')
      isOpen.value = true
    },
    close: () => void (isOpen.value = false),
    /** Turns to another station, or to none. */
    async turnTo(label?: StationLabel) {
      clear()
      station.value = label
      isNew = true
      // Nothing of the station before stands under the new name.
      reply.reset()
      if (label) await reply.ask(label)
    },
  }
}

export type StationOrders = ReturnType<typeof useStationOrders>
