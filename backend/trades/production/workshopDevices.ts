/*
 * Connects machines, moulds, parameters and first inspections to tasks for the workshop pages.
 * Clients receive derived keys for machines and mounted moulds and send them back, and the routes
 * find the object by calculating the keys again. A mould is mounted by setting its `machine`, and
 * the views of the machines are built from that. Parameters are split into name and unit on the
 * way out and joined on the way in.
 */
import { succeed, refuse } from '../../answers'
import type { Trade } from '../../factory'
import { machinesFor, type Machine } from '../../production/machines'
import { isUsable } from '../../production/moulds'
import type { Parameter } from '../../production/parameters'
import { materialOf } from '../../warehouse/materials'
import { taskHandler, type TaskReference } from './tasks'

/** A parameter name with its unit, such as "主轴转速(r/min)". Other editions show both together. */
const nameWithUnit = /^(.+)\((.+)\)$/

/**
 * "主轴转速(r/min)" becomes the name "主轴转速" and the unit "r/min".
 */
const parameterView = ({ paramName, paramValue }: Parameter) => {
  // A name without a unit does not match, so the defaults apply: the whole name and an empty unit.
  // With two pairs of brackets, only the last one counts as the unit.
  const [, name = paramName, paramUnitName = ''] = nameWithUnit.exec(paramName) ?? []
  return { paramName: name, paramUnitName, paramValue }
}
/**
 * The reverse of `parameterView`. Both must change together, or a parameter that was read and
 * saved again would get a different name.
 */
const storedParameter = ({ paramName, paramUnitName, paramValue }: ReturnType<typeof parameterView>) => ({
  paramName: paramUnitName ? `${paramName}(${paramUnitName})` : paramName,
  paramValue,
})

interface Mounting {
  /**
   * The `id` from `deviceView`, not the device code.
   */
  devicePkId: string
  /**
   * Each number is compared with `moldNo` of the moulds.
   */
  mouldInfoVOList: { mouldNo: string }[]
}

/** Machines of vantrel's and lumbrisk's tasks: their moulds, their parameters, and inspections of first pieces. */
export const workshopDevices: Trade = ({ production, inspections, keyOf }) => {
  const { tasks, machines, moulds, parameters } = production
  // A machine goes out with this key as `id` and its code as `deviceId`. Mounting moulds and
  // taking machines off line use the key, `onlineDevice` uses the code.
  const deviceKey = ({ deviceCode }: Machine) => keyOf('devicePk', deviceCode)
  // Sent as `id` of a mounted mould, and expected back by `batchOffLineMould`.
  const mountKey = (mould: (typeof moulds)[number]) => keyOf('mouldMount', mould.id)
  // The moulds of a machine are collected from the moulds that point to it. There is no second
  // list that would have to be kept in step.
  const deviceView = (machine: Machine) => ({
    id: deviceKey(machine),
    deviceId: machine.deviceCode,
    deviceName: machine.deviceName,
    imgUrl: '',
    mouldInfoList: moulds
      .filter(mould => mould.machine === machine)
      .map(mould => ({
        id: mountKey(mould),
        mouldId: mould.moldCode,
        mouldName: mould.moldName,
        mouldNo: mould.moldNo,
        mouldSpec: materialOf(mould.materialNo)?.modelSpec,
        cavityQty: mould.cavities,
      })),
  })

  const withTask = taskHandler({ production })

  return {
    'ime/web/kzrMeWorkOrderProduction/getDeviceListByTaskId': withTask(({ process }) =>
      machinesFor(machines, process.processCode).map(deviceView),
    ),
    'ime/web/kzrMeWorkOrderOperateRecord/getOnLineDeviceList': () =>
      machines.filter(({ isOffLine }) => !isOffLine).map(deviceView),
    'ime/web/kzrMeWorkOrderProduction/getOffLineMouldList': ({ keyword = '' }: { keyword?: string }) =>
      moulds
        .filter(mould => !tasks.isMounted(mould) && isUsable(mould))
        .filter(({ moldCode, moldName, moldNo }) => [moldCode, moldName, moldNo].some(text => text.includes(keyword)))
        .map(({ moldCode, moldName, moldNo, materialNo, cavities }) => ({
          moldCode,
          moldName,
          moldNo,
          moldSpec: materialOf(materialNo)?.modelSpec,
          moldTypeCode: 'GZ',
          moldTypeCodeStr: '工装模具',
          modelCavity: cavities,
        })),
    'ime/web/kzrMeWorkOrderProduction/batchOnlineMould': ({ devicePkId, mouldInfoVOList }: Mounting) => {
      // The key is calculated for each machine until one equals the key that was sent.
      const machine = machines.find(candidate => deviceKey(candidate) === devicePkId)
      // Unknown numbers drop out here. The request is refused only if no mould is left.
      const selectedMoulds = moulds.filter(({ moldNo }) => mouldInfoVOList.some(({ mouldNo }) => mouldNo === moldNo))
      if (!machine || !selectedMoulds.length) return refuse(400, '设备或模具不存在')
      // `isMounted` is passed without its object, so it must not rely on `this`. The same holds
      // for `parameters.sync` below.
      if (selectedMoulds.some(tasks.isMounted)) return refuse(400, '模具已上模')
      if (!selectedMoulds.every(isUsable)) return refuse(400, '模具正在维修或已报废')
      // Reached only when all selected moulds have passed the checks, so one unusable mould
      // prevents the mounting of the others too.
      for (const mould of selectedMoulds) mould.machine = machine
    },
    'ime/web/kzrMeWorkOrderProduction/batchOffLineMould': (ids: string[]) => {
      // Moulds that are on no machine are passed over, even if their key was sent. If two keys are
      // sent and one mould is already off, the other is still taken off.
      const selectedMoulds = moulds.filter(mould => mould.machine && ids.includes(mountKey(mould)))
      if (!selectedMoulds.length) return refuse(400, '模具未上模')
      for (const mould of selectedMoulds) mould.machine = undefined
    },
    'ime/web/kzrMeWorkOrderProduction/onlineDevice': ({ deviceId }: { deviceId: string }) => {
      // Searched by code, unlike the two batch routes, which take the key.
      const machine = machines.find(({ deviceCode }) => deviceCode === deviceId)
      if (!machine) return refuse(400, '设备不存在')
      // Only a machine that is off line can be put on line. A second request for the same machine
      // is refused.
      if (!machine.isOffLine) return refuse(400, '设备已上机')
      machine.isOffLine = false
    },
    'ime/web/kzrMeWorkOrderProduction/batchOffLineDevice': (ids: string[]) => {
      // Unknown keys are ignored, and machines that are already off line stay so without a
      // refusal. The moulds keep their machine.
      for (const machine of machines) if (ids.includes(deviceKey(machine))) machine.isOffLine = true
    },

    'ime/web/kzrMeWorkOrderProduction/getDeviceRecord': withTask(task => ({
      orderCode: task.order.orderCode,
      processCode: task.process.processCode,
      productionOrderCode: task.code,
      paramList: parameters.parametersOf(task).map(parameterView),
      recordList: parameters.setsOf(task).map(set => ({ ...set, detailList: set.detailList.map(parameterView) })),
    })),
    'ime/web/kzrMeWorkOrderProduction/addDeviceRecord': withTask(
      (task, { recordList }: TaskReference & { recordList: { detailList: ReturnType<typeof parameterView>[] }[] }) =>
        parameters.add(task, recordList[recordList.length - 1].detailList.map(storedParameter)),
    ),
    'ime/web/kzrMeWorkOrderProduction/deleteDeviceRecord': withTask(
      (task, { operateTimes }: TaskReference & { operateTimes: string }) =>
        parameters.remove(task, operateTimes) ? null : refuse(400, '参数记录不存在'),
    ),
    'ime/web/kzrMeWorkOrderProduction/getDeviceRecordParams': withTask(task =>
      parameters.parametersWithMachine(task).map(parameterView),
    ),
    'ime/web/kzrMeWorkOrderProduction/syncDeviceRecordParams': withTask(parameters.sync),

    'ime/web/kzrMeWorkOrderProduction/getQcListList': ({ productionOrderCode }: TaskReference, { user }) =>
      inspections
        .newerOf(user)
        .filter(({ productTaskNo, batchNum }) => productTaskNo === productionOrderCode && batchNum > 0)
        .map(({ standardType, inspDocNo, taskStatus, inspResult, inspTime }) => ({
          standardType,
          checkPointDesc: standardType === 'PQC' ? '首件检验' : '',
          inspDocNo,
          taskStatus,
          inspResult: inspResult ?? '',
          inspTime: inspTime ?? '',
        })),
    'ime/web/kzrMeWorkOrderProduction/applyQualityInspection': withTask(
      (task, { repNum }: TaskReference & { repNum: number }, { user }) => {
        // "PQC" is the type that `getQcListList` labels as an inspection of the first piece. The
        // reported number is passed on as the size of the batch.
        tasks.inspectNewer(user, task, task.order.materialNo, { standardType: 'PQC', batchNum: repNum })
        return succeed('申请首检成功')
      },
    ),
  }
}
