import { screen } from '@/kit/pages/screens'

export default {
  index: screen(() => import('./Launch.vue')),
  policy: screen(() => import('./Policy.vue')),
  guide: screen(() => import('./Guide.vue')),
}
