import { $industryItem, tenantGateway } from '@/api/industryItem'
import { remotePrint, usePrint } from '@/components/printing/usePrint'
import type { PurchasingService } from './service'

/** Where purchasing draws its documents: behind an address of its own, followed by the whole path of the service. */
const printer = () => `${tenantGateway()}/${$industryItem.getPrefix()}mc/v2/web`

/** Prints an arrival or a delivery note, as the templates of its `scene` draw it. `path`: that of the service which does. */
export const usePrintDocument = (
  service: Pick<PurchasingService, 'queryPrintTemplateList'>,
  { title, scene, path }: { title: string; scene: string; path: string },
) =>
  usePrint({
    title,
    templates: async () =>
      ((await service.queryPrintTemplateList({ scenesMark: scene })).data ?? []).map(({ templateCode, templateName }) => ({
        value: templateCode,
        label: templateName || templateCode,
      })),
    address: (template, id: string) => ({
      address: `${printer()}${path}${[id, template, scene].map(encodeURIComponent).join('/')}`,
      query: {},
    }),
    none: '尚未配置打印模板，请在"主数据-打印模板"页面配置`',
    onPrint: remotePrint,
  })
