import { toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { ignoreReportedError } from '@/kit/reportedError'
import { loadOrReload, waitForReply, useReply } from '@/kit/reply'
import type { SalesEdition } from '../../edition'
import { fileOf } from '../../files'
import type { OrderFile } from '../../records'
import type { OrderFormData } from '../bodies'

export const filesOf = async (id: string, { service, files }: SalesEdition) =>
  files ? ((await service.queryEnclosureList(id)).data ?? []).map(fileOf) : []

const without = (files: OrderFile[], others: OrderFile[]) =>
  files.filter(file => !others.some(other => file.omEnclosuretext === other.omEnclosuretext))

/**
 * The files of an order. Most editions save changes to a stored order at once. Otherwise files are sent when the order is saved.
 */
export function useOrderFiles(form: OrderFormData, edition: SalesEdition, fill: (change: () => unknown) => void) {
  const { service, savesFilesAtOnce } = edition
  /** The files that the service has, and the changes that are not saved yet. */
  let savedFiles: OrderFile[] = []
  let addedFiles: OrderFile[] = []
  let removedFiles: OrderFile[] = []
  const show = () => fill(() => (form.files = [...without(savedFiles, removedFiles), ...without(addedFiles, savedFiles)]))

  /** An update replaces both lists of an order, so the contract files are loaded as well, though they are not shown. */
  const fileLists = useReply(
    async () => {
      const { id } = form.head
      if (!id || !edition.files) return { orderFiles: [], contractFiles: [] }
      const [orderFiles, contractReply] = await Promise.all([
        filesOf(id, edition),
        savesFilesAtOnce && service.queryContractEnclosureList(id),
      ])
      return { orderFiles, contractFiles: (contractReply && contractReply.data) || [] }
    },
    { orderFiles: [] as OrderFile[], contractFiles: [] as OrderFile[] },
    ({ orderFiles }) => {
      savedFiles = orderFiles
      show()
    },
  )

  /** Reloads the lists before they are replaced, since a colleague may have changed them. Returns false if that fails. */
  async function reload() {
    await loadOrReload(fileLists)
    return waitForReply(fileLists)
  }
  /** The user's own changes since the last check, which are not reported as news. */
  let ownChanges: OrderFile[] = []
  async function reloadAndCompare() {
    const filesBefore = savedFiles
    const isKnown = await reload()
    const foreignChanges = without([...without(filesBefore, savedFiles), ...without(savedFiles, filesBefore)], ownChanges)
    ownChanges = []
    return isKnown && !foreignChanges.length
  }
  usePage().onShow(() => fileLists.state !== 'none' && void loadOrReload(fileLists))

  async function saveChanges(newFiles: OrderFile[], deletedFiles: OrderFile[]) {
    ownChanges = [...ownChanges, ...newFiles, ...deletedFiles]
    if (!(await reload())) return
    const files = [...without(savedFiles, deletedFiles), ...newFiles]
    const { contractFiles } = fileLists.data
    await service.updateOrderFile({ contractEnclosureList: contractFiles, enclosureCrFormList: files, id: form.head.id! })
    savedFiles = files
    show()
    toast(newFiles.length ? '上传成功' : '删除成功', { icon: 'success' })
  }

  /** The latest update. Updates run one after another, since each replaces the whole list. */
  let lastUpdate = Promise.resolve()
  function change(files: OrderFile[]) {
    const [newFiles, deletedFiles] = [without(files, savedFiles), without(savedFiles, files)]
    if (savesFilesAtOnce && form.head.id)
      return void (lastUpdate = lastUpdate.then(() => saveChanges(newFiles, deletedFiles)).catch(ignoreReportedError))
    addedFiles = newFiles
    removedFiles = deletedFiles
    form.files = files
  }

  return {
    stored: Object.assign(fileLists, { reloadAndCompare }),
    change,
    /** Loads the files after the order, which does not contain them. */
    load() {
      show()
      return loadOrReload(fileLists)
    },
  }
}
