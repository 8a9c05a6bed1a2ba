import { usePage } from '@/kit/pages/usePage'
import { useReply } from '@/kit/reply'
import { readScan } from '@/utils/readScan'
import { isWaiting } from '../../documents/status'
import { liveDetail } from '../links'
import type { LiveDocument, LiveService } from '../service'
import { useWorkPlace } from '../useWorkPlace'
import type { LiveListEdition, Opening } from './edition'

/**
 * Opens the documents of a list. Open documents are processed in the user's warehouse; if none is set, the user has to pick one.
 * `onChange`: called when the user returns from a page on which documents were changed.
 */
export function useOpening(list: LiveListEdition, service: LiveService, onChange: () => unknown) {
  const { ask, isShown, onShow } = usePage()
  const workPlace = useWorkPlace(service)
  const visit: Opening['visit'] = async (link, params, address) => {
    if (await ask(link, params, address)) await onChange()
  }

  void workPlace.load()
  // The user may have changed the warehouse on the page of a document.
  onShow(workPlace.recall)
  /** Parameters of the page that opens. */
  const paramsFor = (item: LiveDocument) => {
    const { factoryCode: defaultFacCode, warehouseCode: defaultWarehouseCode } = workPlace.place.value
    return { item: { ...item, defaultFacCode, defaultWarehouseCode }, type: list.type }
  }

  let requestedItem: LiveDocument | undefined
  const work = useReply(
    async (request: { item: LiveDocument; label?: string }) => {
      requestedItem = request.item
      return (await workPlace.ensure(() => requestedItem === request.item)) ? request : null
    },
    null,
    ({ item, label }) => {
      const scan = label === undefined ? undefined : readScan(label)
      return visit(list.work, { ...paramsFor(item), scanBatchInfo: scan?.kind === 'record' ? scan.record : undefined })
    },
  )

  function cancel() {
    requestedItem = undefined
    work.reset()
    workPlace.picking.question.value?.answer()
  }

  return {
    workPlace,
    visit,
    /** `label`: scanned label that led to the document. Nothing opens if the user has left the list in the meantime. */
    async open(item: LiveDocument, label?: string): Promise<unknown> {
      if (!isShown.value) return false
      if (isWaiting(item.status) && !list.open) return work.ask({ item, label })
      cancel()
      return list.open?.(item, visit) ?? visit(liveDetail, paramsFor(item), list.detail)
    },
    /** Cancels the opening of a document that was tapped before. */
    cancel,
  }
}
