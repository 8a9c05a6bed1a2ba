/*
 * Maps each sampled kind's `detailEdit` path to the same lazily loaded form, which receives the
 * kind and the edition as props.
 */
import { screen, type ScreenTable } from '@/kit/pages/screens'
import type { QualityEdition } from '../edition'
import { allKinds, type SampledKind } from '../kinds'
import { taskForm } from '../links'

const sampledKinds = allKinds.filter((kind): kind is SampledKind => kind !== 'ipqc')

export const taskScreens = (edition: QualityEdition): ScreenTable =>
  Object.fromEntries(
    sampledKinds.map(kind => [`${kind}/detailEdit/index`, screen(() => import('./TaskForm.vue'), { kind, edition }, taskForm)]),
  )
