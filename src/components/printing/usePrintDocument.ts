import { $industryItem, tenantGateway } from '@/api/industryItem'
import type { ApiResponse } from '@/api/request'
import { remotePrint, usePrint } from './usePrint'

export interface PrintTemplate {
  templateCode: string
  templateName?: string
}
export const templateOptions = (templates?: PrintTemplate[] | null) =>
  (templates ?? []).map(({ templateCode, templateName }) => ({ value: templateCode, label: templateName || templateCode }))

interface TemplateService {
  queryPrintTemplateList: (asked: { scenesMark: string }) => Promise<ApiResponse<PrintTemplate[]>>
}

/** Where documents are drawn: behind an address of their own, followed by the whole path of the service. */
const printer = () => `${tenantGateway()}/${$industryItem.getPrefix()}mc/v2/web`

/** Prints a stored document, as the templates of its `scene` draw it. `path`: that of the service which does. */
export const usePrintDocument = (
  service: TemplateService,
  { title, scene, path }: { title: string; scene: string; path: string },
) =>
  usePrint({
    title,
    templates: async () => templateOptions((await service.queryPrintTemplateList({ scenesMark: scene })).data),
    address: (template, id: string) => ({
      address: `${printer()}${path}${[id, template, scene].map(encodeURIComponent).join('/')}`,
      query: {},
    }),
    none: '尚未配置打印模板，请在"主数据-打印模板"页面配置`',
    onPrint: remotePrint,
  })
