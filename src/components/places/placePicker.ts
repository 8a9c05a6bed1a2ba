import { shallowRef } from 'vue'
import type { Place } from './place'
import type { PlaceLookups } from './usePlaceChoice'

const levels = [
  { code: 'factoryCode', name: 'factoryName', list: 'factories' },
  { code: 'warehouseCode', name: 'warehouseName', list: 'warehouses' },
  { code: 'shelfAreaCode', name: 'shelfAreaName', list: 'shelfAreas' },
  { code: 'shelfCode', name: 'shelfName', list: 'shelves' },
] as const
export type PlaceLevel = (typeof levels)[number]

interface Question {
  title: string
  lookups: PlaceLookups
  /** What is chosen so far. The levels above the first one are given. */
  place: Place
  from: 'factory' | 'warehouse' | 'shelfArea'
  to: 'warehouse' | 'shelf'
  /** Takes the choice before the panel closes; if that fails, the user may choose again. */
  accept?: (place: Place) => Promise<unknown>
}

export interface PlaceQuestion extends Omit<Question, 'from' | 'to'> {
  levels: PlaceLevel[]
  answer(place?: Place): void
}

const levelOf = (word: string) => levels.findIndex(({ code }) => code === `${word}Code`)

/** Has the user pick a place on one panel, `PlacePicker`, which stands in the template of the page. */
export function usePlacePicker() {
  const question = shallowRef<PlaceQuestion>()
  return {
    question,
    /** Nothing: he closed the panel. */
    pick({ from, to, ...asked }: Question): Promise<Place | undefined> {
      question.value?.answer()
      return new Promise(resolve => {
        question.value = {
          ...asked,
          levels: levels.slice(levelOf(from), levelOf(to) + 1),
          answer(place) {
            question.value = undefined
            resolve(place)
          },
        }
      })
    },
  }
}

export type PlacePicking = ReturnType<typeof usePlacePicker>
