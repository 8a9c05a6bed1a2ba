import { usePickList } from '@/components/form/usePickList'
import { emptyPlace } from '@/components/places'
import { askUser } from '@/kit/notices/dialog'
import { pickEntry, pickOne } from '@/kit/notices/pickOne'
import { showError } from '@/kit/notices/toast'
import { actionQueueOf } from '@/kit/actionQueue'
import { isSameId } from '@/utils/tool'
import type { StorageCategory } from '../basics'
import type { useRequest } from './useRequest'
import type { PickType, RequestHead, RequestLine } from './records'

const noLineSide = { alWarehouseCode: '', alWarehouseName: '' }

/** Selections in the head of a request, and their effects on the lines. */
export function useRequestHead({ form, lookups }: Pick<ReturnType<typeof useRequest>, 'form' | 'lookups'>) {
  const types = usePickList(lookups.types)
  const lineSides = usePickList(lookups.lineSide)

  /** Changes the type of the request. This clears the lines, since each type has its own source of material and its own rules. */
  async function chooseType() {
    const { head } = form
    const type = await pickOne('领料类型', await types(), head.pickType)
    if (!type || type.value === head.pickType) return
    if (form.lines.length && !(await askUser('更换领料类型后，已添加的物料将被清空，是否继续？'))) return
    actionQueueOf(form).dropEntries()
    Object.assign(head, { pickType: type.value as PickType, pickTypeName: type.label, ...noLineSide })
    form.lines = []
  }

  const hasPlace = ({ warehouseCode, alWarehouseCode }: RequestLine) => !!(warehouseCode || alWarehouseCode)
  const mayChange = (level: 'factory' | 'workshop') =>
    level === 'workshop' || !form.lines.some(hasPlace) || askUser('更换工厂后，物料的仓库将被清空，是否继续？')

  /** Clears the warehouses after the factory has changed. */
  function clearWarehouses(level: 'factory' | 'workshop') {
    if (level === 'workshop') return
    const { factoryCode, factoryName } = form.head
    Object.assign(form.head, noLineSide)
    for (const line of form.lines) Object.assign(line, emptyPlace(), { factoryCode, factoryName }, noLineSide)
  }

  /** Lines with a line-side warehouse of their own. They keep it, even if the head temporarily has the same one. */
  let linesWithOwn: RequestLine[] = []
  /** Selects the line-side warehouse of one line, or of the head and all lines without one of their own. */
  async function chooseLineSide(target: RequestHead | RequestLine) {
    const { factoryCode } = form.head
    const allLineSides = await lineSides()
    const available = allLineSides.filter(({ facCode }) => !facCode || facCode === factoryCode)
    if (allLineSides.length && !available.length) return showError('暂无数据')
    const optionOf = ({ sgCode, sgName }: StorageCategory) => ({ value: sgCode, label: sgName })
    const selected = await pickEntry('线边仓库', available, optionOf, target.alWarehouseCode)
    if (!selected) return
    const lineSide = { alWarehouseCode: selected.sgCode, alWarehouseName: selected.sgName }
    const { alWarehouseCode: previousCode } = target
    Object.assign(target, lineSide)
    if (target !== form.head) return
    linesWithOwn = form.lines.filter(
      line => line.alWarehouseCode && (linesWithOwn.includes(line) || !isSameId(line.alWarehouseCode, previousCode)),
    )
    for (const line of form.lines) if (!linesWithOwn.includes(line)) Object.assign(line, lineSide)
  }

  return { chooseType, mayChange, clearWarehouses, chooseLineSide }
}
