/*
 * Maps the addresses of the home pages to their components. The imports are functions, so a
 * component is loaded when its function is called, not with this map.
 */
import { screen } from '@/kit/pages/screens'

export default {
  'workbench/index': screen(() => import('./workbench/Workbench.vue')),
  'application/index': screen(() => import('./application/Application.vue')),
  'notice/index': screen(() => import('./notice/Messages.vue')),
  'person/index': screen(() => import('./person/Person.vue')),
  'person/edit': screen(() => import('./person/Profile.vue')),
  'person/password': screen(() => import('./person/Password.vue')),
}
