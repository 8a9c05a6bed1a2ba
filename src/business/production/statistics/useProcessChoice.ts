import { computed, reactive } from 'vue'
import { usePickList } from '@/components/form/usePickList'
import { pickOne, type Option } from '@/kit/notices/pickOne'
import { replyIfNeeded, useReply } from '@/kit/reply'
import { statistics } from './service'

/** Code as a string. Services may send a number, but addresses and pickers have strings. */
const textOf = (code?: string | number) => String(code ?? '')

const nameIn = (options: Option[], code: string) => options.find(({ value }) => value === code)?.label ?? ''

/** Workshops that can be selected. */
export const useWorkshops = (whenLoaded?: (workshops: Option[]) => void) =>
  useReply<Option[]>(
    async () =>
      ((await statistics.getWorkshops()).data ?? []).map(({ workshopCode, workshopDesc }) => ({
        value: textOf(workshopCode),
        label: workshopDesc,
      })),
    [],
    whenLoaded,
  )

/** Processes of a workshop, or of all workshops. */
export const processOptions = async (query: { workshopCode?: string }): Promise<Option[]> =>
  ((await statistics.getProcesses(query)).data ?? []).map(({ processCode, processName }) => ({
    value: textOf(processCode),
    label: processName,
  }))

/**
 * The selected workshop and process: the ones in `initial`, or else the first ones. `whenSelected`: called when a process was
 * selected, by default or by the user.
 */
export function useProcessChoice(initial: { workshop?: string; processCode?: string }, whenSelected: () => unknown) {
  const codes = reactive({ workshop: initial.workshop ?? '', process: initial.processCode ?? '' })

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
      whenSelected()
    },
  )
  void workshops.ask()
  const workshopList = usePickList(workshops)
  const processList = usePickList(processes)

  return {
    selected: computed(() => ({
      workShopCode: codes.workshop,
      workShopName: nameIn(workshops.data, codes.workshop),
      processCode: codes.process,
      processName: nameIn(processes.data, codes.process),
    })),
    /** Request that has to finish before a process is selected. Not needed if a process was given. */
    pendingReply: computed(() => replyIfNeeded(() => !codes.process, workshops.state === 'answered' ? processes : workshops)),
    async pickWorkshop() {
      const option = await pickOne('选择车间', await workshopList(), codes.workshop)
      if (!option || option.value === codes.workshop) return
      codes.workshop = option.value
      codes.process = ''
      processes.reset()
      void processes.ask()
    },
    async pickProcess() {
      const option = await pickOne('选择工序', await processList(), codes.process)
      if (!option || option.value === codes.process) return
      codes.process = option.value
      whenSelected()
    },
  }
}

export type ProcessChoice = ReturnType<typeof useProcessChoice>
