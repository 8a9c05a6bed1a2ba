import { pageLink } from '@/kit/pages/link'

/** A return; a new one without `id`. Seen from the list. */
export const returnForm = pageLink<{ type?: 'create' | 'edit' | 'detail'; id?: string }>('./form/index', 'refresh')
