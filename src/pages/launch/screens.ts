/*
 * Maps the launch addresses to screens: Launch is imported with this module, Policy and Guide only
 * on demand.
 */
import { screen } from '@/kit/pages/screens'
import Launch from './Launch.vue'

export default {
  index: screen(async () => ({ default: Launch })),
  policy: screen(() => import('./Policy.vue')),
  guide: screen(() => import('./Guide.vue')),
}
