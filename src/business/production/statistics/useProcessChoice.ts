import { computed, reactive } from 'vue'
import { usePickList } from '@/components/form/usePickList'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { neededIf, useReply } from '@/kit/reply'
import { statistics } from './service'

/** Also of a number, since an address and a picker hold texts. */
const textOf = (code?: string | number) => String(code ?? '')

const nameIn = (options: Option[], code: string) => options.find(({ value }) => value === code)?.label ?? ''

/** The workshops that a report can be about. */
export const useWorkshops = (taken?: (workshops: Option[]) => void) =>
  useReply<Option[]>(
    async () =>
      ((await statistics.getWorkshops()).data ?? []).map(({ workshopCode, workshopDesc }) => ({
        value: textOf(workshopCode),
        label: workshopDesc,
      })),
    [],
    taken,
  )

/** The processes of a workshop, or all. */
export const processOptions = async (asked: { workshopCode?: string }): Promise<Option[]> =>
  ((await statistics.getProcesses(asked)).data ?? []).map(({ processCode, processName }) => ({
    value: textOf(processCode),
    label: processName,
  }))

/**
 * The workshop and the process that a report is about: those that it was given, else the first ones. `changed`: they have become
 * known, or others were picked.
 */
export function useProcessChoice(given: { workshop?: string; processCode?: string }, changed: () => unknown) {
  const codes = reactive({ workshop: given.workshop ?? '', process: given.processCode ?? '' })

  const workshops = useWorkshops(([first]) => {
    codes.workshop ||= first?.value ?? ''
    void processes.ask()
  })
  const processes = useReply<Option[]>(
    async () => (codes.workshop ? processOptions({ workshopCode: codes.workshop }) : []),
    [],
    ([first]) => {
      if (codes.process) return
      codes.process = first?.value ?? ''
      changed()
    },
  )
  void workshops.ask()
  const workshopList = usePickList(workshops)
  const processList = usePickList(processes)

  return {
    chosen: computed(() => ({
      workShopCode: codes.workshop,
      workShopName: nameIn(workshops.data, codes.workshop),
      processCode: codes.process,
      processName: nameIn(processes.data, codes.process),
    })),
    /** What has to come before there is a choice: nothing where both were given. */
    awaited: computed(() => neededIf(() => !codes.process, workshops.state === 'answered' ? processes : workshops)),
    async pickWorkshop() {
      const picked = await pickOne('选择车间', await workshopList(), codes.workshop)
      if (!picked || picked.value === codes.workshop) return
      codes.workshop = picked.value
      codes.process = ''
      processes.reset()
      void processes.ask()
    },
    async pickProcess() {
      const picked = await pickOne('选择工序', await processList(), codes.process)
      if (!picked || picked.value === codes.process) return
      codes.process = picked.value
      changed()
    },
  }
}

export type ProcessChoice = ReturnType<typeof useProcessChoice>
