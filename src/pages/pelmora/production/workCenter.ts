/*
 * Lets the user pick a factory, then a workshop, then a machine, and hands the result to the
 * caller as one piece. The tree of work centres is fetched when the factories are listed, and the
 * two lower lists are read from that same tree without another request. A working copy, `center`,
 * holds the choice in progress, so the caller's own values stay as they are until the choice is
 * complete.
 */
import { useStepChoice, type Step } from '@/components/places/useStepChoice'
import { isSameId } from '@/utils/tool'
import { weighing, type WorkCenter } from './service'
import type { WeighingForm } from './weighing'

/** Place of work: a factory, a workshop and a machine. */
type Center = Pick<WeighingForm, 'facCode' | 'facDesc' | 'workshopCode' | 'workshopDesc' | 'plCode' | 'plDesc'>

/** The names from the factory down, as far as they are known. */
export function centerText({ facDesc, workshopDesc, plDesc }: Center): string {
  const names = [facDesc, workshopDesc, plDesc]
  // Stops at the first gap: with a factory and a machine but no workshop, only the factory is
  // shown.
  const end = names.findIndex(name => !name)
  return names.slice(0, end < 0 ? names.length : end).join(' | ')
}

const childrenOf = (nodes: WorkCenter[], code: string) => nodes.find(({ value }) => isSameId(value, code))?.children ?? []

/** Returns a function that lets the user choose a work centre from the factory down. Only a complete choice is applied. */
export function useWorkCenter(currentCenter: () => Center, applyCenter: (center: Center) => unknown) {
  // Filled by the first step. Before that the lists of workshops and machines are empty.
  let factories: WorkCenter[] = []
  const center = { facCode: '', facDesc: '', workshopCode: '', workshopDesc: '', plCode: '', plDesc: '' }
  const workshops = () => childrenOf(factories, center.facCode)
  const machines = () => childrenOf(workshops(), center.workshopCode)

  const optionsOf = (nodes: WorkCenter[]) => nodes.map(({ label, value }) => ({ label, value: String(value) }))
  const steps: Step<Center>[] = [
    {
      code: 'facCode',
      name: 'facDesc',
      title: '工作中心',
      async list() {
        factories = (await weighing.getWorkCenters({})).data ?? []
        return optionsOf(factories)
      },
    },
    {
      code: 'workshopCode',
      name: 'workshopDesc',
      title: '车间',
      list: async () => optionsOf(workshops()),
      isOpenedAutomatically: true,
    },
    { code: 'plCode', name: 'plDesc', title: '机台', list: async () => optionsOf(machines()), isOpenedAutomatically: true },
  ]
  const { choose } = useStepChoice(
    () => center,
    steps,
    from => {
      // A choice is also complete if the next level has no entries, as with a workshop without
      // machines.
      const isWhole = from === 'plCode' || !(from === 'facCode' ? workshops() : machines()).length
      // Passes a copy, since `center` is written again when the next choice starts.
      if (isWhole) applyCenter({ ...center })
    },
  )

  return () => {
    const { facCode, facDesc, workshopCode, workshopDesc, plCode, plDesc } = currentCenter()
    // Starts from the caller's current values, which also discards what an abandoned choice left
    // behind. The object itself is kept, because the closures above refer to it.
    Object.assign(center, { facCode, facDesc, workshopCode, workshopDesc, plCode, plDesc })
    return choose('facCode')
  }
}
