import { shallowRef } from 'vue'

export interface Option {
  label: string
  value: string
  /** Name to store in a record, where the label says more. */
  name?: string
}

interface Choice {
  title: string
  options: Option[]
  selectedValue?: string
  answer: (option?: Option) => void
}

export const openChoice = shallowRef<Choice>()

let choiceCount = 0

/**
 * Called before the list of a picker is loaded. Returns a function that tells whether the user still waits for it, or has begun
 * another choice.
 */
export function beginChoice(): () => boolean {
  const ownChoice = ++choiceCount
  return () => ownChoice === choiceCount
}

/** Closes the picker when the user has turned to something else. */
export function withdrawChoice() {
  choiceCount += 1
  openChoice.value?.answer()
}

/**
 * Lets the user pick one option. "确定" without a move takes the one that is chosen already. Undefined if the user closes the
 * picker.
 */
export async function pickOne(title: string, options: Option[], selectedValue?: string): Promise<Option | undefined> {
  // Without options nothing opens, and whatever the user has turned to stays open.
  if (!options.length) return undefined
  withdrawChoice()
  return new Promise(resolve => {
    openChoice.value = {
      title,
      options,
      selectedValue,
      answer: option => {
        openChoice.value = undefined
        resolve(option)
      },
    }
  })
}

/** Like `pickOne`, for a list of records. Returns the picked record. */
export async function pickEntry<Entry>(
  title: string,
  entries: Entry[],
  optionOf: (entry: Entry) => Option,
  selectedValue?: string,
) {
  const pickedOption = await pickOne(title, entries.map(optionOf), selectedValue)
  return pickedOption && entries.find(entry => optionOf(entry).value === pickedOption.value)
}
