import type { StockInEntry, StockInLine, WorkPlace } from '@/business/warehouse/live/service'
import { entriesOf } from '@/business/warehouse/live/stockIn/entries'
import { warehouseText } from '@/business/warehouse/places'
import { askUser } from '@/kit/notices/dialog'
import { showError } from '@/kit/notices/toast'
import { isOnShelf } from './entry'
import { warehouseOf } from './useStoredEntries'

/** Lines with entries for other warehouses, each with the names of these: "M-1001（第一工厂/成品仓）". */
export const foreignLines = (lines: StockInLine[], { warehouseCode }: WorkPlace, isIncluded: (entry: StockInEntry) => boolean) =>
  lines.flatMap(line => {
    const places = entriesOf(line).flatMap(entry => (isIncluded(entry) ? (warehouseOf(entry) ?? []) : []))
    const names = [...new Set(places.filter(place => place.warehouseCode !== warehouseCode).map(warehouseText))]
    return names.length ? `${line.materialNo}（${names.join('、')}）` : []
  })

/** Request body to post a document. Undefined if that is not possible, which the user is told, or if the user declines. */
export async function submission(id: string, lines: StockInLine[], place: WorkPlace) {
  // Shelves of another warehouse cannot be posted to this one.
  const shelvedLines = foreignLines(lines, place, isOnShelf)
  if (shelvedLines.length)
    return void showError(`以下物料已录入其他仓库，请切换仓库或删除后重新录入：${shelvedLines.join('、')}`, { duration: 4000 })
  const otherLines = foreignLines(lines, place, () => true)
  const hasUnknownWarehouse = lines.some(line => entriesOf(line).some(entry => !warehouseOf(entry)))
  const warning = otherLines.length ? `以下物料录入时选择的是其他仓库：${otherLines.join('、')}。` : ''
  if ((warning || hasUnknownWarehouse) && !(await askUser(`${warning}所有物料将入库到${warehouseText(place)}，是否继续？`)))
    return undefined
  const { factoryCode, warehouseCode } = place
  const stockInDetailIdList = lines.map(({ stockInDetailId }) => stockInDetailId)
  return { idList: [id], stockInDetailIdList, factoryCode, warehouseCode }
}
