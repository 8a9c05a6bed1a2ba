import type { DeliveryFormData } from '@/business/sales/deliveries/deliveryFormData'
import type { Places } from '@/business/sales/lines/currency'
import { scanCode } from '@/kit/device'
import { askUser } from '@/kit/notices/dialog'
import { showError, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { actionQueueOf } from '@/kit/actionQueue'
import { readScan } from '@/utils/readScan'
import { firstFailure, type Rule } from '@/utils/rules'
import { isSameId } from '@/utils/tool'
import { batchesToSend } from '../links'
import type { DeliveryBatch, SentLine } from '../records'
import { bookedLinesOf, needsSaleMethod } from '../lines/rules'
import { arvelinDeliveryService } from '../service'
import { followsBatches, fromBatches, isByPackage, isSameBatch, isTypedByUser, wholeBatch } from './batchQuantities'

const batchQueryOf = ({ omProductmodel, saleMethod, omDeliverstock }: SentLine) => ({
  materialNo: omProductmodel,
  saleMethod: saleMethod ?? ('' as const),
  warehouseCode: omDeliverstock ?? '',
})

function labelIn(code: string) {
  const scan = readScan(code)
  const { batchNo, materialNo, itemCode } = scan.kind === 'record' ? scan.record : {}
  return { batchNo: String(batchNo ?? ''), materialNo: materialNo ?? itemCode }
}

/**
 * Assigns batches to the lines of a delivery. They are chosen on a page of their own, or scanned. `storedLines` returns the lines
 * as they are booked.
 */
export function useBatches(form: DeliveryFormData, places: () => Places, storedLines: () => SentLine[]) {
  const { ask } = usePage()
  /** Fields that a line needs before its batches can be chosen. */
  const rules: Rule<SentLine>[] = [
    [({ omDeliverstock }) => !omDeliverstock, '请选择发货仓库'],
    [({ saleMethod }) => needsSaleMethod(form.head) && !saleMethod, '请选择发货方式'],
    [line => isByPackage(line) && !Number(line.packageAmount), '请输入每大包'],
  ]

  function setBatches(line: SentLine, batches: DeliveryBatch[], isFollowing: boolean) {
    line.batchNoList = batches
    Object.assign(line, fromBatches(line, places(), isFollowing))
  }

  /** The batch as it is sent with the delivery, where it has no id yet. */
  const newBatch = (line: SentLine, batch: DeliveryBatch): DeliveryBatch => ({
    ...batch,
    id: undefined,
    deliverProductinfoId: form.head.id ?? '',
    customGrammage: isByPackage(line) ? batch.customGrammage || 0 : 0,
  })

  /** Lets the user choose the batches of a line. `batch` is the one to edit, if any. */
  async function choose(line: SentLine, batch?: DeliveryBatch) {
    const fault = firstFailure(rules, line)
    if (fault) return showError(fault)
    const previousBatches = line.batchNoList ?? []
    const itemObj = { ...batchQueryOf(line), unitMeasure: line.unitMeasure }
    const bookedBatches = bookedLinesOf(line, storedLines(), form.lines).flatMap(({ batchNoList }) => batchNoList ?? [])
    const chosenBatches = await ask(batchesToSend, { itemObj, batchNo: previousBatches, booked: bookedBatches, ele1: batch })
    if (!chosenBatches) return
    // Batches that were scanned in the meantime are kept.
    const scannedBatches = (line.batchNoList ?? []).filter(
      scannedRow => ![...previousBatches, ...chosenBatches].some(other => isSameBatch(scannedRow, other)),
    )
    setBatches(
      line,
      [...chosenBatches.map(chosenBatch => newBatch(line, chosenBatch)), ...scannedBatches],
      !isTypedByUser(line) || followsBatches(line),
    )
  }

  /** Adds the whole batch of a scanned label to a line. Other batches keep their quantities. */
  async function scan(line: SentLine, scannedCode?: string) {
    const fault = firstFailure(rules, line)
    if (fault) return showError(fault)
    const code = scannedCode ?? (await scanCode())
    if (!code) return
    const { batchNo } = labelIn(code)
    if (!batchNo) return showError('不能识别此二维码')
    await actionQueueOf(line).addEntry(
      async () => {
        const { data } = await arvelinDeliveryService.queryBatchNoStorage({ ...batchQueryOf(line), batchNo })
        return data?.length ? data : void showError('该物料下不存在该批次')
      },
      stock => {
        const previousBatches = line.batchNoList ?? []
        const batches = [...previousBatches]
        for (const batch of stock)
          if (!batches.some(other => isSameBatch(batch, other))) batches.push(newBatch(line, wholeBatch(batch)))
        if (batches.length === previousBatches.length) return showError(`批次${batchNo}已添加`)
        const isEmpty = !Number(line.omDeliverquantity)
        setBatches(line, batches, !isTypedByUser(line) || isEmpty || followsBatches(line))
        toast(`已添加批次${batchNo}`, { icon: 'success' })
      },
      () => showError(`批次${batchNo}未添加，请重新扫描`, { duration: 2500 }),
    )
  }

  return {
    choose,
    scan,
    /**
     * Adds the batch of a label that was scanned on the page and not for a certain line. The label names the product, or there is
     * only one line.
     */
    async scanLabel(code: string) {
      const { materialNo } = labelIn(code)
      const lines = materialNo ? form.lines.filter(line => isSameId(line.omProductmodel, materialNo)) : form.lines
      if (lines.length === 1) return scan(lines[0], code)
      return showError(lines.length ? '请点击产品下的扫码按钮' : '该物料不在发货产品中')
    },
    async remove(line: SentLine, batch: DeliveryBatch) {
      if (!(await askUser('是否删除此次批次号', '温馨提示'))) return
      setBatches(
        line,
        (line.batchNoList ?? []).filter(other => other !== batch),
        followsBatches(line),
      )
    },
  }
}

export type BatchesWork = ReturnType<typeof useBatches>
