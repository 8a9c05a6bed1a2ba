import { define, joinUrl } from './define'

/** Where the portal shows a file that a record names. */
export const portalFile = (name: string) =>
  `${joinUrl(define.baseURL.portalFile, '/portal/web/downloadFile')}?fileName=${encodeURIComponent(name)}`
