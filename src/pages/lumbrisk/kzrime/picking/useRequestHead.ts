import { usePickList } from '@/components/form/usePickList'
import { emptyPlace } from '@/components/places'
import { askUser } from '@/kit/notices/dialog'
import { pickEntry, pickOne } from '@/kit/notices/pickOne'
import { refuse } from '@/kit/notices/toast'
import { turnsOf } from '@/kit/turns'
import { isSameId } from '@/utils/tool'
import type { StorageCategory } from '../basics'
import type { useRequest } from './useRequest'
import type { PickType, RequestHead, RequestLine } from './records'

const noLineSide = { alWarehouseCode: '', alWarehouseName: '' }

/** What the head of a request decides for its lines. */
export function useRequestHead({ form, known }: Pick<ReturnType<typeof useRequest>, 'form' | 'known'>) {
  const types = usePickList(known.types)
  const lineSides = usePickList(known.lineSide)

  /** Each type takes its material from elsewhere, by rules of its own. */
  async function chooseType() {
    const { head } = form
    const chosen = await pickOne('领料类型', await types(), head.pickType)
    if (!chosen || chosen.value === head.pickType) return
    if (form.lines.length && !(await askUser('更换领料类型后，已添加的物料将被清空，是否继续？'))) return
    turnsOf(form).leave()
    Object.assign(head, { pickType: chosen.value as PickType, pickTypeName: chosen.label, ...noLineSide })
    form.lines = []
  }

  const hasPlace = ({ warehouseCode, alWarehouseCode }: RequestLine) => !!(warehouseCode || alWarehouseCode)
  const mayChange = (level: 'factory' | 'workshop') =>
    level === 'workshop' || !form.lines.some(hasPlace) || askUser('更换工厂后，物料的仓库将被清空，是否继续？')

  /** The warehouses of one factory are none of another one's. */
  function changed(level: 'factory' | 'workshop') {
    if (level === 'workshop') return
    const { factoryCode, factoryName } = form.head
    Object.assign(form.head, noLineSide)
    for (const line of form.lines) Object.assign(line, emptyPlace(), { factoryCode, factoryName }, noLineSide)
  }

  /** Lines for which another one was chosen than for the whole. They keep it, also where that becomes the same on the way. */
  let own: RequestLine[] = []
  /** The warehouse beside the line that gets the material: of one line, or of all for which no other one was chosen. */
  async function chooseLineSide(target: RequestHead | RequestLine) {
    const { factoryCode } = form.head
    const all = await lineSides()
    const open = all.filter(({ facCode }) => !facCode || facCode === factoryCode)
    if (all.length && !open.length) return refuse('暂无数据')
    const optionOf = ({ sgCode, sgName }: StorageCategory) => ({ value: sgCode, label: sgName })
    const chosen = await pickEntry('线边仓库', open, optionOf, target.alWarehouseCode)
    if (!chosen) return
    const lineSide = { alWarehouseCode: chosen.sgCode, alWarehouseName: chosen.sgName }
    const { alWarehouseCode: before } = target
    Object.assign(target, lineSide)
    if (target !== form.head) return
    own = form.lines.filter(line => line.alWarehouseCode && (own.includes(line) || !isSameId(line.alWarehouseCode, before)))
    for (const line of form.lines) if (!own.includes(line)) Object.assign(line, lineSide)
  }

  return { chooseType, mayChange, changed, chooseLineSide }
}
