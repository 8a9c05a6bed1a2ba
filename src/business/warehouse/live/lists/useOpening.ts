import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { readScan } from '@/utils/readScan'
import { isWaiting } from '../../documents/status'
import { liveDetail } from '../links'
import type { LiveDocument, LiveService } from '../service'
import { useWorkPlace } from '../useWorkPlace'
import type { LiveListEdition, Opening } from './edition'

/**
 * Opens the documents of a list. Those that wait are worked on in the warehouse of the user, which he is asked for at first.
 * `changed`: when he comes back, some of them are no longer as they were.
 */
export function useOpening(list: LiveListEdition, service: LiveService, changed: () => unknown) {
  const { ask, shown, onShow } = usePage()
  const workPlace = useWorkPlace(service)
  const visit: Opening['visit'] = async (link, given, address) => {
    if (await ask(link, given, address)) await changed()
  }

  void workPlace.load()
  // He may have gone on to another one on the page of a document.
  onShow(workPlace.recall)
  /** What each page is given. */
  const given = (item: LiveDocument) => {
    const { factoryCode: defaultFacCode, warehouseCode: defaultWarehouseCode } = workPlace.place.value
    return { item: { ...item, defaultFacCode, defaultWarehouseCode }, type: list.type }
  }

  let wanted: LiveDocument | undefined
  const work = useReply(
    async (asked: { item: LiveDocument; label?: string }) => {
      wanted = asked.item
      return (await workPlace.ensure(() => wanted === asked.item)) ? asked : null
    },
    null,
    ({ item, label }) => {
      const read = label === undefined ? undefined : readScan(label)
      return visit(list.work, { ...given(item), scanBatchInfo: read?.kind === 'record' ? read.record : undefined })
    },
  )

  function forget() {
    wanted = undefined
    work.reset()
    workPlace.picking.question.value?.answer()
  }

  return {
    workPlace,
    visit,
    /** `label`: the one by which it was found. That may take so long that the user is elsewhere by then. */
    async open(item: LiveDocument, label?: string): Promise<unknown> {
      if (!shown.value) return false
      if (isWaiting(item.status) && !list.open) return work.ask({ item, label })
      forget()
      return list.open?.(item, visit) ?? visit(liveDetail, given(item), list.detail)
    },
    /** The document that was tapped before is no longer the one that is wanted. */
    forget,
  }
}
