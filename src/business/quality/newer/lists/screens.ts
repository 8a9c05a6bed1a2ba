/*
 * Builds the tables that link the addresses of the inspection pages to their components, which are
 * loaded on first use. The lists share one component and differ by the folder they are given, so
 * `fqc/index` shows the list for "fqc".
 */
import { screen, type ScreenTable } from '@/kit/pages/screens'
import type { InspectionEdition } from '../edition'
import { allFolders } from '../kinds'
import { inspectionDetail } from '../links'
import type { InspectionService } from '../service'

export const inspectionListsScreens = (edition: InspectionEdition): ScreenTable => ({
  ...Object.fromEntries(
    allFolders.map(folder => [`${folder}/index`, screen(() => import('./InspectionList.vue'), { folder, edition })]),
  ),
  'components/detail/index': screen(() => import('./InspectionDetail.vue'), { edition }, inspectionDetail),
})

/** Page to pick a material, which only lumbrisk has. */
export const materialChoice = (service: InspectionService): ScreenTable => ({
  'components/chooseMaterial': screen(() => import('./ChooseMaterial.vue'), { service }),
})
