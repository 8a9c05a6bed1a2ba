/*
 * Builds filter definitions that load their options from the services only when `options` is
 * called. Codes become strings, since they may arrive as numbers, and a code without a name is its
 * own label: 7 gives "7" for both. Without data, the first three loaders return undefined, but the
 * reporters an empty list.
 */
import { uniqueWorkers } from '../../common/workers'
import { deviceOption } from '../../common/pickDevice'
import type { WorkshopService } from '../service'

/** Services send codes as strings or as numbers. */
const optionOf = (code: unknown, name?: string | null) => ({ value: String(code), label: name || String(code) })

/** Filters for the lists of tasks and of reports. Each allows several options. */
export const taskChoices = ({
  getProcesses,
  getWorkshops,
  getDevices,
  getWorkers,
}: Pick<WorkshopService, 'getProcesses' | 'getWorkshops' | 'getDevices' | 'getWorkers'>) => {
  const several = 'searched' as const
  return {
    processes: {
      label: '工序',
      several,
      options: async () => (await getProcesses()).data?.map(({ processCode, processName }) => optionOf(processCode, processName)),
    },
    workshops: {
      label: '生产车间',
      several,
      options: async () =>
        (await getWorkshops()).data?.map(({ workshopCode, workshopDesc }) => optionOf(workshopCode, workshopDesc)),
    },
    devices: {
      label: '设备',
      several,
      // The empty request sets no condition on the devices.
      options: async () => (await getDevices({})).data?.map(deviceOption),
    },
    reporters: {
      label: '报工人员',
      several,
      options: async () => {
        // Workers arrive in groups, and a group can be null: `{ A: [x], B: null }` becomes `[x]`.
        // Duplicates are removed after flattening, because one worker may be in several groups.
        const groups = Object.values((await getWorkers({ allUser: 1 })).data ?? {})
        return uniqueWorkers(groups.flatMap(workers => workers ?? [])).map(({ employeeNo, name }) => optionOf(employeeNo, name))
      },
    },
  }
}
