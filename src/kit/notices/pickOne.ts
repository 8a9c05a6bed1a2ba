import { shallowRef } from 'vue'

export interface Option {
  label: string
  value: string
  /** What a record takes over, where the label says more than the name. */
  name?: string
}

interface Choice {
  title: string
  options: Option[]
  chosen?: string
  answer: (option?: Option) => void
}

export const openChoice = shallowRef<Choice>()

let begun = 0

/** For a list that is still to come. Later it says whether the user still waits for it, or has begun to pick something else. */
export function beginChoice(): () => boolean {
  const mine = ++begun
  return () => mine === begun
}

/** Whoever has turned to something else does not pick any more. */
export function withdrawChoice() {
  begun += 1
  openChoice.value?.answer()
}

/** Lets the user pick one entry of a list. "确定" without a move takes the chosen one, closing takes none. */
export async function pickOne(title: string, options: Option[], chosen?: string): Promise<Option | undefined> {
  // A picker whose list did not come must not close what the user has turned to.
  if (!options.length) return undefined
  withdrawChoice()
  return new Promise(resolve => {
    openChoice.value = {
      title,
      options,
      chosen,
      answer: option => {
        openChoice.value = undefined
        resolve(option)
      },
    }
  })
}

/** The same for a list of records: gives the whole one. */
export async function pickEntry<Entry>(title: string, entries: Entry[], optionOf: (entry: Entry) => Option, chosen?: string) {
  const picked = await pickOne(title, entries.map(optionOf), chosen)
  return picked && entries.find(entry => optionOf(entry).value === picked.value)
}
