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
  queryPrintTemplateList: (query: { scenesMark: string }) => Promise<ApiResponse<PrintTemplate[]>>
}

/** Base address for creating documents, which the whole path of the service follows. */
const printer = () => `${tenantGateway()}/${$industryItem.getPrefix()}mc/v2/web`

/** Prints a stored document with the templates for its `scene`. `path`: path of the endpoint that creates the document. */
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
