import { define, joinUrl } from './define'

/** The address of a portal file that a record names. */
export const portalFile = (name: string) =>
  `${joinUrl(define.baseURL.portalFile, '/portal/web/downloadFile')}?fileName=${encodeURIComponent(name)}`
