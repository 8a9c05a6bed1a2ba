import type { AppHyperlink } from '@/api/permissions'
import type { ApplyDetail } from '@/api/workflow'
import { applicationPage } from '@/components/approval/flow'

/** Pages that an edition has of its own for a kind of application, by the folder of the edition. */
const editionPages: Record<string, { quality?: string; salesOrder?: string; salesReturn?: string }> = {
  standard: { quality: '/pages/kzrqr/approval/details/index' },
  _arvelin: {
    quality: '/pages/_arvelin/kzrcqr/approval/details/index',
    salesOrder: '/pages/_arvelin/kzrcom/approval/order',
  },
  _bremoth: {
    quality: '/pages/_bremoth/kzrmqr/approval/details/index',
    salesOrder: '/pages/_bremoth/kzrmom/approval/order',
  },
  _kelvarn: {
    quality: '/pages/_kelvarn/kzrqr/approval/details/index',
    salesOrder: '/pages/_kelvarn/kzrom/approval/order',
  },
  _ostrelk: { quality: '/pages/_ostrelk/kzrwqr/approval/details/index' },
  _pelmora: { quality: '/pages/_pelmora/kzrfqr/approval/details/index' },
  _quondel: {
    quality: '/pages/_quondel/kzrmqr/approval/details/index',
    salesOrder: '/pages/_quondel/kzrmom/approval/order',
  },
  lumbrisk: { salesOrder: '/pages/lumbrisk/kzriom/approval/order' },
  vantrel: {
    salesOrder: '/pages/vantrel/kzriom/approval/order',
    salesReturn: '/pages/vantrel/kzriom/approval/return',
  },
}

/**
 * Edition of the user, taken from the folder to which the menu links lead: the industry code does not distinguish all editions.
 */
export const editionOf = (links: readonly AppHyperlink[]) =>
  links.map(({ appUrl }) => appUrl?.split('/')[0]).find(folder => folder in editionPages) ?? 'standard'

/** Kind of document that an application is about. Undefined if no edition has a page of its own for it. */
// unconfirmed: the names of the modules in `appName`
export function kindOf({ variables }: Pick<ApplyDetail, 'variables'>) {
  const module = variables?.appName ?? ''
  if (/质量|检验/.test(module)) return 'quality'
  if (module.includes('销售退货')) return 'salesReturn'
  return module.includes('销售订单') ? 'salesOrder' : undefined
}

/** Address of the page that shows an application in an edition. */
export function approvalPage(row: Pick<ApplyDetail, 'variables'>, edition: string) {
  const kind = kindOf(row)
  return (kind && editionPages[edition]?.[kind]) || applicationPage.address
}
