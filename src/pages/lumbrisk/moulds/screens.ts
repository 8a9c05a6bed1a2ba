/*
 * Builds the mould screens from the newer edition, with its own service and files.
 */
import { newerMoulds } from '@/business/moulds/edition'
import { newerMouldFiles } from '@/business/moulds/files'
import { mouldScreens } from '@/business/moulds/screens'
import { createMouldService, newerLookups } from '@/business/moulds/service'

const base = '/yprm/imt/web'

/**
 * `service` and `files` come after the spread, so they win over entries of the same name.
 */
export default mouldScreens({
  ...newerMoulds,
  service: createMouldService(base, '/yprm/web/external', newerLookups(base)),
  files: newerMouldFiles('/yprm/imt', { dversion: true }),
})
