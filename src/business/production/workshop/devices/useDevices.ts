import { useSheet } from '@/components/useSheet'
import { useChangeButton, useKeptWork } from '@/kit/keptWork'
import { noticeLost, sendAndLook } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { refuse, toast } from '@/kit/notices/toast'
import { ignoreRefusal, type Refused } from '@/kit/refused'
import { isSameId } from '@/utils/tool'
import type { WorkshopService } from '../service'
import type { FreeMould, MouldedDevice, MountedMould } from './service'

/** Devices with their moulds. Each change is saved at once. `lost`: called if the response to a change was lost. */
export function useDevices(
  service: WorkshopService,
  load: () => Promise<{ data: MouldedDevice[] | null }>,
  { whenShown, lost = () => {} }: { whenShown?: Parameters<typeof useKeptWork>[2]; lost?: () => void } = {},
) {
  const keptWork = useKeptWork<MouldedDevice[]>(async () => (await load()).data, [], whenShown)
  const { run, busy } = useChangeButton(keptWork)
  const withToast = (request: () => Promise<unknown>) => async () => {
    await noticeLost(request, lost)
    toast('操作成功')
  }
  const send = (request: () => Promise<unknown>, done?: () => unknown) => run(withToast(request), done)

  let lastRequest: Promise<unknown> = Promise.resolve()
  /** Puts a scanned device on line. The requests are sent one after the other, since scans are faster than the service. */
  const putOnLine = (deviceId: string) =>
    (lastRequest = lastRequest.then(async () => {
      const isOnLine = async () =>
        (await keptWork.work.again()) && keptWork.work.data.some(device => isSameId(device.deviceId, deviceId))
      try {
        await sendAndLook(() => service.putOnLine({ deviceId }), isOnLine)
        toast('操作成功')
        await keptWork.work.again()
      } catch (error) {
        ignoreRefusal(error)
        // The message names the device, since others may have been scanned in the meantime.
        refuse(`设备${deviceId}：${(error as Refused).message}`, { duration: 2500 })
      }
    }))

  /** Panel to select a mould for a device. */
  const mouldSheet = useSheet<MouldedDevice>()
  function mount(mould: FreeMould) {
    const devicePkId = mouldSheet.subject!.id
    const mouldInfo = {
      mouldId: mould.moldCode,
      mouldName: mould.moldName,
      mouldSpec: mould.moldSpec,
      mouldCategory: mould.moldTypeCode,
      cavityQty: mould.modelCavity,
      mouldNo: mould.moldNo,
      devicePkId,
    }
    return send(
      () => service.mountMoulds({ devicePkId, mouldInfoVOList: [mouldInfo] }),
      () => (mouldSheet.show = false),
    )
  }

  return {
    service,
    devices: keptWork.work,
    busy,
    send,
    putOnLine,
    mouldSheet,
    mount,
    async takeOff({ id, mouldId, mouldName }: MountedMould) {
      if (await askUser(`确定下模:${mouldName ?? ''}【${mouldId ?? ''}】吗?`)) await send(() => service.takeOffMoulds([id]))
    },
  }
}

export type DeviceState = ReturnType<typeof useDevices>
