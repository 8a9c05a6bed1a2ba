import { useSheet } from '@/components/useSheet'
import { useChangeButton, useKeptWork } from '@/kit/keptWork'
import { noticeLost, sendAndLook } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { refuse, toast } from '@/kit/notices/toast'
import { ignoreRefusal, type Refused } from '@/kit/refused'
import { isSameId } from '@/utils/tool'
import type { WorkshopService } from '../service'
import type { FreeMould, MouldedDevice, MountedMould } from './service'

/**
 * Devices with the moulds on them. Each mould is mounted or taken off at once. `lost`: it may have been, but the answer did not
 * come.
 */
export function useDevices(
  service: WorkshopService,
  load: () => Promise<{ data: MouldedDevice[] | null }>,
  { whenShown, lost = () => {} }: { whenShown?: Parameters<typeof useKeptWork>[2]; lost?: () => void } = {},
) {
  const kept = useKeptWork<MouldedDevice[]>(async () => (await load()).data, [], whenShown)
  const { run, busy } = useChangeButton(kept)
  const told = (how: () => Promise<unknown>) => async () => {
    await noticeLost(how, lost)
    toast('操作成功')
  }
  const send = (how: () => Promise<unknown>, done?: () => unknown) => run(told(how), done)

  let last: Promise<unknown> = Promise.resolve()
  /** What is scanned comes faster than the answers: one after the other. */
  const putOnLine = (deviceId: string) =>
    (last = last.then(async () => {
      const isOnLine = async () => (await kept.work.again()) && kept.work.data.some(known => isSameId(known.deviceId, deviceId))
      try {
        await sendAndLook(() => service.putOnLine({ deviceId }), isOnLine)
        toast('操作成功')
        await kept.work.again()
      } catch (error) {
        ignoreRefusal(error)
        // He may have scanned others since.
        refuse(`设备${deviceId}：${(error as Refused).message}`, { duration: 2500 })
      }
    }))

  /** Which mould a device gets. */
  const choosing = useSheet<MouldedDevice>()
  function mount(mould: FreeMould) {
    const devicePkId = choosing.subject!.id
    const mounted = {
      mouldId: mould.moldCode,
      mouldName: mould.moldName,
      mouldSpec: mould.moldSpec,
      mouldCategory: mould.moldTypeCode,
      cavityQty: mould.modelCavity,
      mouldNo: mould.moldNo,
      devicePkId,
    }
    return send(
      () => service.mountMoulds({ devicePkId, mouldInfoVOList: [mounted] }),
      () => (choosing.show = false),
    )
  }

  return {
    service,
    devices: kept.work,
    busy,
    send,
    putOnLine,
    choosing,
    mount,
    async takeOff({ id, mouldId, mouldName }: MountedMould) {
      if (await askUser(`确定下模:${mouldName ?? ''}【${mouldId ?? ''}】吗?`)) await send(() => service.takeOffMoulds([id]))
    },
  }
}

export type DevicesInHand = ReturnType<typeof useDevices>
