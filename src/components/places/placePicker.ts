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
  /** Current selection. The levels above `from` have to be filled in. */
  place: Place
  from: 'factory' | 'warehouse' | 'shelfArea'
  to: 'warehouse' | 'shelf'
  /** Called with the selection before the panel closes. If it fails, the user can select again. */
  accept?: (place: Place) => Promise<unknown>
}

export interface PlaceQuestion extends Omit<Question, 'from' | 'to'> {
  levels: PlaceLevel[]
  answer(place?: Place): void
}

const levelIndex = (word: string) => levels.findIndex(({ code }) => code === `${word}Code`)

/** Lets the user pick a place in `PlacePicker`, which has to be in the template of the page. */
export function usePlacePicker() {
  const question = shallowRef<PlaceQuestion>()
  return {
    question,
    /** Undefined if the user closed the panel. */
    pick({ from, to, ...questionFields }: Question): Promise<Place | undefined> {
      question.value?.answer()
      return new Promise(resolve => {
        question.value = {
          ...questionFields,
          levels: levels.slice(levelIndex(from), levelIndex(to) + 1),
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
