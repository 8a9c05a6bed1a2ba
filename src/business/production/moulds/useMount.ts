import { scanCode, usePdaScan } from '@/kit/device'
import { useChangeButton, useKeptWork } from '@/kit/keptWork'
import { refuse, toast } from '@/kit/notices/toast'
import { usePage } from '@/kit/pages/usePage'
import { readScan } from '@/utils/readScan'
import { isSameId } from '@/utils/tool'
import type { StepsWork } from '../steps/useStepsWork'
import { mounting, type MouldMount } from './service'

/** In these steps nothing else is scanned. */
const freeSteps = ['producing', 'inspecting']

/** The mould on the machine of a task: the one that was chosen for it, else any that fits, by its label. */
export function useMount({ task, step }: StepsWork) {
  const { productionOrderCode } = task.data!
  const { shown } = usePage()
  const kept = useKeptWork<MouldMount>(async () => (await mounting.getMount({ productionOrderCode })).data, {})
  const { work: mount } = kept
  const { run, busy } = useChangeButton(kept)
  const tell = ({ msg }: { msg: string }) => toast(msg || '操作成功', { icon: 'success' })

  async function findFitting(moldNo: string) {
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
    // A number may be the beginning of another one.
    return data?.list?.find(mould => isSameId(mould.moldNo, moldNo))
  }

  async function putOn(scanned?: string) {
    const { id, productionModeNo: chosen } = mount.data
    if (chosen && !isSameId(scanned, chosen)) {
      const told = `该任务单已选模具, SN号${chosen}`
      if (scanned) return refuse(told, { duration: 2500 })
      toast(told)
      await new Promise(resolve => setTimeout(resolve, 1000))
      // He has read it, and left.
      if (!shown.value) return
    }
    const moldNo = chosen || scanned || (await scanMould())
    if (!moldNo) return
    const found = await findFitting(moldNo)
    if (!found) return refuse('SN号没有绑定产品或与产品不匹配', { duration: 2500 })
    tell(await mounting.mount({ id, moldId: found.id, moldNo: found.moldNo }))
  }
  async function takeOff() {
    const { id, moldNo } = mount.data
    tell(await mounting.unmount({ id, moldNo }))
  }

  usePdaScan(
    code => {
      if (busy.value) refuse('正在上模，请稍后再扫')
      else if (mount.data.moldNo) refuse('已上模，请先下模')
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
