import { screen } from '@/kit/pages/screens'

export default {
  index: screen(() => import('./PdfPage.vue'), {}, ['id']),
}
