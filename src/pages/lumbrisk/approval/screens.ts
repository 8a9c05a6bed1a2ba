import { screen } from '@/kit/pages/screens'

export default {
  index: screen(() => import('./Centre.vue')),
}
