import { expect, test } from 'vitest'
import { ref } from 'vue'
import { useQuantityOf } from './useQuantityOf'

test.each([
  ['5 M1? M1!', '5'],
  ['M1? M1! 5 M1? M1!', '5'],
  ['M1? M1! 5 M2? M2!', ''],
  ['5 M1? M1! M2? M2!', ''],
  ['M1? M1! 5 M2? 7 M2!', '7'],
  // The second material is scanned before the first one is found.
  ['M1? 5 M2? M2!', ''],
  ['M1? 5 M2? M1? M1!', '5'],
  // The scanned code and the material code differ in case.
  ['m1? M1! 5 m1? M1!', '5'],
  ['m1? M1! 5 M1? M1!', '5'],
  ['m1? M1! 5 M2? M2!', ''],
])('a quantity is kept for its own material only, when materials are scanned (?) and found (!): %s', (steps, expected) => {
  const quantity = ref<number | string>('')
  const searchVal = ref('')
  const onMaterialFound = useQuantityOf(quantity, searchVal)
  for (const step of steps.split(' ')) {
    if (step.endsWith('?')) searchVal.value = step.slice(0, -1)
    else if (step.endsWith('!')) onMaterialFound(step.slice(0, -1))
    else quantity.value = step
  }
  expect(quantity.value).toBe(expected)
})
