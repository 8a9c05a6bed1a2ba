import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { ignoreRefusal } from '@/kit/refused'
import { renew, untilSettled, useReply } from '@/kit/reply'
import type { SalesEdition } from '../../edition'
import { fileOf } from '../../files'
import type { OrderFile } from '../../records'
import type { OrderInHand } from '../bodies'

export const filesOf = async (id: string, { service, files }: SalesEdition) =>
  files ? ((await service.queryEnclosureList(id)).data ?? []).map(fileOf) : []

const without = (files: OrderFile[], others: OrderFile[]) =>
  files.filter(file => !others.some(other => file.omEnclosuretext === other.omEnclosuretext))

/** The files of an order. Most editions keep them with a stored order at once, all others go along when it is saved. */
export function useOrderFiles(form: OrderInHand, edition: SalesEdition, fill: (change: () => unknown) => void) {
  const { service, filesGoAtOnce } = edition
  /** Those that the service has, and what the user has changed of them since. */
  let kept: OrderFile[] = []
  let added: OrderFile[] = []
  let removed: OrderFile[] = []
  const show = () => fill(() => (form.files = [...without(kept, removed), ...without(added, kept)]))

  /** It takes back both lists of an order, also the one of its contract, which is not shown. */
  const stored = useReply(
    async () => {
      const { id } = form.head
      if (!id || !edition.files) return { own: [], contract: [] }
      const [own, contract] = await Promise.all([filesOf(id, edition), filesGoAtOnce && service.queryContractEnclosureList(id)])
      return { own, contract: (contract && contract.data) || [] }
    },
    { own: [] as OrderFile[], contract: [] as OrderFile[] },
    ({ own }) => {
      kept = own
      show()
    },
  )

  /** Whole lists go out, and a colleague may have changed them. False: nobody knows them. */
  async function look() {
    await renew(stored)
    return untilSettled(stored)
  }
  /** What the user has changed since he was last told of news: that is none to him, whenever the service has it. */
  let own: OrderFile[] = []
  async function confirmSeen() {
    const before = kept
    const isKnown = await look()
    const news = without([...without(before, kept), ...without(kept, before)], own)
    own = []
    return isKnown && !news.length
  }
  usePage().onShow(() => stored.state !== 'none' && void renew(stored))

  async function keep(more: OrderFile[], fewer: OrderFile[]) {
    own = [...own, ...more, ...fewer]
    if (!(await look())) return
    const files = [...without(kept, fewer), ...more]
    const { contract } = stored.data
    await service.updateOrderFile({ contractEnclosureList: contract, enclosureCrFormList: files, id: form.head.id! })
    kept = files
    show()
    toast(more.length ? '上传成功' : '删除成功', { icon: 'success' })
  }

  /** The service takes whole lists: a second one that does not know of the first would undo it. */
  let last = Promise.resolve()
  function change(files: OrderFile[]) {
    const [more, fewer] = [without(files, kept), without(kept, files)]
    if (filesGoAtOnce && form.head.id) return void (last = last.then(() => keep(more, fewer)).catch(ignoreRefusal))
    added = more
    removed = fewer
    form.files = files
  }

  return {
    stored: Object.assign(stored, { confirmSeen }),
    change,
    /** The order has come, which knows nothing of them. */
    load() {
      show()
      return renew(stored)
    },
  }
}
