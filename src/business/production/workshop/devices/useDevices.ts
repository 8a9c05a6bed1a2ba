import { useSheet } from '@/components/useSheet'
import { useChangeButton, useAutoSavedWork } from '@/kit/autoSavedWork'
import { detectLostAnswer, sendAndVerify } from '@/kit/booking'
import { askUser } from '@/kit/notices/dialog'
import { showError, toast } from '@/kit/notices/toast'
import { ignoreReportedError, type ReportedError } from '@/kit/reportedError'
import { isSameId } from '@/utils/tool'
import type { WorkshopService } from '../service'
import type { FreeMould, MouldedDevice, MountedMould } from './service'

/** Devices with their moulds. Each change is saved at once. `onLostAnswer`: called if the answer to a change was lost. */
export function useDevices(
  service: WorkshopService,
  load: () => Promise<{ data: MouldedDevice[] | null }>,
  {
    registerOnShow,
    onLostAnswer = () => {},
  }: { registerOnShow?: Parameters<typeof useAutoSavedWork>[2]; onLostAnswer?: () => void } = {},
) {
  const autoSavedWork = useAutoSavedWork<MouldedDevice[]>(async () => (await load()).data, [], registerOnShow)
  const { run, busy } = useChangeButton(autoSavedWork)
  const withToast = (request: () => Promise<unknown>) => async () => {
    await detectLostAnswer(request, onLostAnswer)
    toast('操作成功')
  }
  const send = (request: () => Promise<unknown>, done?: () => unknown) => run(withToast(request), done)

  let lastRequest: Promise<unknown> = Promise.resolve()
  /** Puts a scanned device on line. The requests are sent one after the other, since scans are faster than the service. */
  const putOnLine = (deviceId: string) =>
    (lastRequest = lastRequest.then(async () => {
      const isOnLine = async () =>
        (await autoSavedWork.work.reload()) && autoSavedWork.work.data.some(device => isSameId(device.deviceId, deviceId))
      try {
        await sendAndVerify(() => service.putOnLine({ deviceId }), isOnLine)
        toast('操作成功')
        await autoSavedWork.work.reload()
      } catch (error) {
        ignoreReportedError(error)
        // The message names the device, since others may have been scanned in the meantime.
        showError(`设备${deviceId}：${(error as ReportedError).message}`, { duration: 2500 })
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
    devices: autoSavedWork.work,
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
