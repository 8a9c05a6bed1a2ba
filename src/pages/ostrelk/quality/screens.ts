/*
 * Takes the shared quality pages and replaces three check lists with ones that offer files per
 * item. The replacements must follow the spread to win.
 */
import { onlyDeliveriesByKeyword } from '@/business/quality/edition'
import type { SampledKind } from '@/business/quality/kinds'
import { checkItems } from '@/business/quality/links'
import { qualityScreens } from '@/business/quality/screens'
import { screen } from '@/kit/pages/screens'

const itemsWithFiles = (kind: SampledKind) => screen(() => import('./ItemsWithFiles.vue'), { kind }, checkItems)

export default {
  ...qualityScreens({
    isKeyword: onlyDeliveriesByKeyword,
    // Of several comma-separated addresses the first is used: "a.jpg,b.jpg" gives "a.jpg".
    pictureOf: ({ imgUrl }) => imgUrl?.split(',')[0],
  }),
  'iqc/detailEdit/checkListPage': itemsWithFiles('iqc'),
  'fqc/detailEdit/checkListPage': itemsWithFiles('fqc'),
  'fai/detailEdit/checkListPage': itemsWithFiles('fai'),
}
