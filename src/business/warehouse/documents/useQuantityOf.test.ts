import { expect, test } from 'vitest'
import { ref } from 'vue'
import { useQuantityOf } from './useQuantityOf'

test.each([
  ['5 M1? M1!', '5'],
  ['M1? M1! 5 M1? M1!', '5'],
  ['M1? M1! 5 M2? M2!', ''],
  ['5 M1? M1! M2? M2!', ''],
  ['M1? M1! 5 M2? 7 M2!', '7'],
  // Neither waits for the answer to the first scan.
  ['M1? 5 M2? M2!', ''],
  ['M1? 5 M2? M1? M1!', '5'],
  // Another spelling of the same code.
  ['m1? M1! 5 m1? M1!', '5'],
  ['m1? M1! 5 M1? M1!', '5'],
  ['m1? M1! 5 M2? M2!', ''],
])('typed, scanned (?) and found (!): %s', (steps, expected) => {
  const quantity = ref<number | string>('')
  const searchVal = ref('')
  const found = useQuantityOf(quantity, searchVal)
  for (const step of steps.split(' ')) {
    if (step.endsWith('?')) searchVal.value = step.slice(0, -1)
    else if (step.endsWith('!')) found(step.slice(0, -1))
    else quantity.value = step
  }
  expect(quantity.value).toBe(expected)
})
