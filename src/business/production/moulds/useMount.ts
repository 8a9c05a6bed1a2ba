/*
 * Keeps the mounted mould of a task and changes it. Taps and codes from the PDA scanner meet in
 * `putOn`, which settles on a mould number, looks up the mould that fits and mounts it by its id.
 * Both changes go through the same `run`, and its `busy` turns away scans that come meanwhile.
 */
import { scanCode, usePdaScan } from '@/kit/device'
import { useChangeButton, useAutoSavedWork } from '@/kit/autoSavedWork'
import { showError, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { readScan } from '@/utils/readScan'
import { isSameId } from '@/utils/tool'
import type { StepsWork } from '../steps/useStepsWork'
import { mounting, type MouldMount } from './service'

/** Steps in which scanned codes are moulds. */
const freeSteps = ['producing', 'inspecting']

/** Mounts and unmounts the mould of a task: the one assigned to the task, otherwise any fitting one by its label. */
export function useMount({ task, step }: StepsWork) {
  // The task must be loaded before this is called. Its code is read once, so a later change of the
  // task is not followed.
  const { productionOrderCode } = task.data!
  const { isShown } = usePage()
  const autoSavedWork = useAutoSavedWork<MouldMount>(async () => (await mounting.getMount({ productionOrderCode })).data, {})
  const { work: mount } = autoSavedWork
  const { run, busy } = useChangeButton(autoSavedWork)
  const showResult = ({ msg }: { msg: string }) => toast(msg || '操作成功', { icon: 'success' })

  async function findFitting(moldNo: string) {
    // Without a known product the list stays empty, and the search goes by number and task.
    const { productCode } = mount.data
    const { data } = await mounting.findFitting({
      moldNo,
      productionOrderCode,
      itemCodeList: productCode ? [productCode] : [],
      statusArr: '1',
      pageNo: 1,
      currentPage: 1,
      pageSize: 20,
    })
    // The search also finds moulds whose number only begins with `moldNo`.
    return data?.list?.find(mould => isSameId(mould.moldNo, moldNo))
  }

  async function putOn(scannedNo?: string) {
    const { id, productionModeNo: assignedNo } = mount.data
    // With MJ-002 assigned, a scanned MJ-003 is refused. A tap without a scan announces MJ-002,
    // waits a second so that the message can be read, and mounts it. A scanned MJ-002 is mounted
    // at once.
    if (assignedNo && !isSameId(scannedNo, assignedNo)) {
      const message = `该任务单已选模具, SN号${assignedNo}`
      if (scannedNo) return showError(message, { duration: 2500 })
      toast(message)
      await new Promise(resolve => setTimeout(resolve, 1000))
      // The user may have left the page in the meantime.
      if (!isShown.value) return
    }
    // The camera opens only if no number is assigned or scanned. If it yields none, nothing
    // happens and no error is shown.
    const moldNo = assignedNo || scannedNo || (await scanMould())
    if (!moldNo) return
    const mould = await findFitting(moldNo)
    if (!mould) return showError('SN号没有绑定产品或与产品不匹配', { duration: 2500 })
    showResult(await mounting.mount({ id, moldId: mould.id, moldNo: mould.moldNo }))
  }
  async function takeOff() {
    const { id, moldNo } = mount.data
    showResult(await mounting.unmount({ id, moldNo }))
  }

  usePdaScan(
    code => {
      // `busy` comes first, because `mount.data` may not show a mould that is just being mounted.
      if (busy.value) showError('正在上模，请稍后再扫')
      else if (mount.data.moldNo) showError('已上模，请先下模')
      else void run(() => putOn(readScan(code).text))
    },
    () => freeSteps.includes(step.value),
  )

  return { mount, busy, putOn: () => run(putOn), takeOff: () => run(takeOff) }
}

async function scanMould() {
  const code = await scanCode()
  return code && readScan(code).text
}
