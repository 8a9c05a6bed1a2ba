import type { DeliveryInHand } from '@/business/sales/deliveries/deliveryInHand'
import type { Places } from '@/business/sales/lines/currency'
import { scanCode } from '@/kit/device'
import { askUser } from '@/kit/notices/dialog'
import { refuse, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { turnsOf } from '@/kit/turns'
import { readScan } from '@/utils/readScan'
import { firstFailure, type Rule } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import { batchesToSend } from '../links'
import type { DeliveryBatch, SentLine } from '../records'
import { bookedOf, needsWay } from '../lines/rules'
import { arvelinDeliveryService } from '../service'
import { followsBatches, fromBatches, isByPackage, isSameBatch, isSaid, wholeBatch } from './reckoned'

const questionOf = ({ omProductmodel, saleMethod, omDeliverstock }: SentLine) => ({
  materialNo: omProductmodel,
  saleMethod: saleMethod ?? ('' as const),
  warehouseCode: omDeliverstock ?? '',
})

function labelIn(code: string) {
  const scan = readScan(code)
  const { batchNo, materialNo, itemCode } = scan.kind === 'record' ? scan.record : {}
  return { batchNo: String(batchNo ?? ''), materialNo: materialNo ?? itemCode }
}

/** From which batches the lines of a delivery are taken: chosen on a page of their own, or scanned. `stored`: the lines as they are booked. */
export function useBatches(form: DeliveryInHand, places: () => Places, stored: () => SentLine[]) {
  const { ask } = usePage()
  /** What has to be known before there are batches to choose from. */
  const rules: Rule<SentLine>[] = [
    [({ omDeliverstock }) => !omDeliverstock, '请选择发货仓库'],
    [({ saleMethod }) => needsWay(form.head) && !saleMethod, '请选择发货方式'],
    [line => isByPackage(line) && !Number(line.packageAmount), '请输入每大包'],
  ]

  function put(line: SentLine, batches: DeliveryBatch[], follows: boolean) {
    line.batchNoList = batches
    Object.assign(line, fromBatches(line, places(), follows))
  }

  /** A batch as it goes along with the delivery: it has no record of its own yet. */
  const taken = (line: SentLine, batch: DeliveryBatch): DeliveryBatch => ({
    ...batch,
    id: undefined,
    deliverProductinfoId: form.head.id ?? '',
    customGrammage: isByPackage(line) ? batch.customGrammage || 0 : 0,
  })

  /** Of the batches in stock. `batch`: one that was chosen before, and is to be changed. */
  async function choose(line: SentLine, batch?: DeliveryBatch) {
    const fault = firstFailure(rules, line)
    if (fault) return refuse(fault)
    const before = line.batchNoList ?? []
    const itemObj = { ...questionOf(line), unitMeasure: line.unitMeasure }
    const booked = bookedOf(line, stored(), form.lines).flatMap(({ batchNoList }) => batchNoList ?? [])
    const chosen = await ask(batchesToSend, { itemObj, batchNo: before, booked, ele1: batch })
    if (!chosen) return
    // Labels may have been looked up until now.
    const scanned = (line.batchNoList ?? []).filter(one => ![...before, ...chosen].some(other => isSameBatch(one, other)))
    put(line, [...chosen.map(one => taken(line, one)), ...scanned], !isSaid(line) || followsBatches(line))
  }

  /** All there is of the batch on a label. What was typed for others stays. */
  async function scan(line: SentLine, scanned?: string) {
    const fault = firstFailure(rules, line)
    if (fault) return refuse(fault)
    const code = scanned ?? (await scanCode())
    if (!code) return
    const { batchNo } = labelIn(code)
    if (!batchNo) return refuse('不能识别此二维码')
    await turnsOf(line).add(
      async () => {
        const { data } = await arvelinDeliveryService.queryBatchNoStorage({ ...questionOf(line), batchNo })
        return data?.length ? data : void refuse('该物料下不存在该批次')
      },
      found => {
        const known = line.batchNoList ?? []
        const batches = [...known]
        for (const batch of found)
          if (!batches.some(other => isSameBatch(batch, other))) batches.push(taken(line, wholeBatch(batch)))
        if (batches.length === known.length) return refuse(`批次${batchNo}已添加`)
        const isOpen = !Number(line.omDeliverquantity)
        put(line, batches, !isSaid(line) || isOpen || followsBatches(line))
        toast(`已添加批次${batchNo}`, { icon: 'success' })
      },
      () => refuse(`批次${batchNo}未添加，请重新扫描`, { duration: 2500 }),
    )
  }

  return {
    choose,
    scan,
    /** A label that is scanned without a word about its line: it names the product, or there is only one. */
    async scanLabel(code: string) {
      const { materialNo } = labelIn(code)
      const lines = materialNo ? form.lines.filter(line => isSameId(line.omProductmodel, materialNo)) : form.lines
      if (lines.length === 1) return scan(lines[0], code)
      return refuse(lines.length ? '请点击产品下的扫码按钮' : '该物料不在发货产品中')
    },
    async remove(line: SentLine, batch: DeliveryBatch) {
      if (!(await askUser('是否删除此次批次号', '温馨提示'))) return
      put(
        line,
        (line.batchNoList ?? []).filter(other => other !== batch),
        followsBatches(line),
      )
    },
  }
}

export type BatchesWork = ReturnType<typeof useBatches>
