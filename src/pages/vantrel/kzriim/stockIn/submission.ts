import type { StockInLine, WorkPlace } from '@/business/warehouse/live/service'
import { entriesOf } from '@/business/warehouse/live/stockIn/entries'
import { askUser } from '@/kit/notices/dialog'
import { refuse } from '@/kit/notices/toast'
import { warehouseOf } from './entry'

/** Factories may have warehouses of the same name. */
const nameOf = ({ factoryName, warehouseName, warehouseCode }: Partial<WorkPlace>) =>
  [factoryName, warehouseName || warehouseCode].filter(Boolean).join('/')

/** The lines with something that was entered for other warehouses, and which: "M-1001（第一工厂/成品仓）". */
export const foreignLines = (lines: StockInLine[], { warehouseCode }: WorkPlace): string[] =>
  lines.flatMap(line => {
    const foreign = entriesOf(line)
      .map(entry => warehouseOf(line, entry))
      .filter(place => place && place.warehouseCode !== warehouseCode)
    const names = [...new Set(foreign.map(place => nameOf(place!)))]
    return names.length ? `${line.materialNo}（${names.join('、')}）` : []
  })

/** What is posted of a document. Nothing: the user was told why not, or does not want it. */
export async function submission(id: string, lines: StockInLine[], place: WorkPlace) {
  const foreign = foreignLines(lines, place)
  if (foreign.length)
    return void refuse(`以下物料已录入其他仓库，请切换仓库或删除后重新录入：${foreign.join('、')}`, { duration: 4000 })
  const { factoryCode, factoryName, warehouseCode, warehouseName } = place
  const isOpen = lines.some(line => entriesOf(line).some(entry => !warehouseOf(line, entry)))
  if (isOpen && !(await askUser(`所有物料将入库到${factoryName}/${warehouseName}，是否继续？`))) return undefined
  const stockInDetailIdList = lines.map(({ stockInDetailId }) => stockInDetailId)
  return { idList: [id], stockInDetailIdList, factoryCode, warehouseCode }
}
