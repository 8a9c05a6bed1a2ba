/*
 * Maps page addresses to components that are imported when needed, along with the props they get.
 * One list component serves each kind of inspection under its own address, such as "fqc/index".
 */
import { screen, type ScreenTable } from '@/kit/pages/screens'
import type { QualityEdition } from '../edition'
import { allKinds } from '../kinds'
import { newTask } from '../links'
import { classicMaterials, type MaterialSource } from './materials'

/**
 * Takes the source as a parameter, so the same picker can work with another service.
 */
export const materialScreens = (source: MaterialSource): ScreenTable => ({
  'materialPage/index': screen(() => import('./MaterialPicker.vue'), { source }),
  'materialPage/search-more': screen(() => import('./MaterialFilter.vue')),
})

export const listsScreens = (edition: QualityEdition): ScreenTable => ({
  ...Object.fromEntries(allKinds.map(kind => [`${kind}/index`, screen(() => import('./TaskList.vue'), { kind, edition })])),
  'addTask/index': screen(() => import('./NewTask.vue'), {}, newTask),
  ...materialScreens(classicMaterials),
})
