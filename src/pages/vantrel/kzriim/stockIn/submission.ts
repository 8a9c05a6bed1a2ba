import type { StockInEntry, StockInLine, WorkPlace } from '@/business/warehouse/live/service'
import { entriesOf } from '@/business/warehouse/live/stockIn/entries'
import { warehouseText } from '@/business/warehouse/places'
import { askUser } from '@/kit/notices/dialog'
import { refuse } from '@/kit/notices/toast'
import { isOnShelf } from './entry'
import { warehouseOf } from './useStoredEntries'

/** The lines with something that was entered for other warehouses, and which: "M-1001（第一工厂/成品仓）". */
export const foreignLines = (lines: StockInLine[], { warehouseCode }: WorkPlace, which: (entry: StockInEntry) => boolean) =>
  lines.flatMap(line => {
    const places = entriesOf(line).flatMap(entry => (which(entry) ? (warehouseOf(entry) ?? []) : []))
    const names = [...new Set(places.filter(place => place.warehouseCode !== warehouseCode).map(warehouseText))]
    return names.length ? `${line.materialNo}（${names.join('、')}）` : []
  })

/** What is posted of a document. Nothing: the user was told why not, or does not want it. */
export async function submission(id: string, lines: StockInLine[], place: WorkPlace) {
  // The warehouse has no such shelf.
  const fixed = foreignLines(lines, place, isOnShelf)
  if (fixed.length)
    return void refuse(`以下物料已录入其他仓库，请切换仓库或删除后重新录入：${fixed.join('、')}`, { duration: 4000 })
  const foreign = foreignLines(lines, place, () => true)
  const isOpen = lines.some(line => entriesOf(line).some(entry => !warehouseOf(entry)))
  const others = foreign.length ? `以下物料录入时选择的是其他仓库：${foreign.join('、')}。` : ''
  if ((others || isOpen) && !(await askUser(`${others}所有物料将入库到${warehouseText(place)}，是否继续？`))) return undefined
  const { factoryCode, warehouseCode } = place
  const stockInDetailIdList = lines.map(({ stockInDetailId }) => stockInDetailId)
  return { idList: [id], stockInDetailIdList, factoryCode, warehouseCode }
}
