import { tenantGateway } from '@/api/industryItem'
import type { ApiResponse } from '@/api/request'
import { templateOptions, type PrintTemplate } from '@/components/printing/usePrintDocument'
import { remotePrint, usePrint } from '@/components/printing/usePrint'

interface Printer {
  service: { queryPrintTemplateList: (query: { scenesMark: string }) => Promise<ApiResponse<PrintTemplate[]>> }
  /** Path of the service that renders the printed documents, relative to the tenant's gateway. */
  printer: () => string
}

/** A stored document. `scene`: key of its print templates, by default the name of the document type. */
interface PrintedDocument {
  id: string
  scene?: string
}

/** Prints a delivery or a return. `name`: name of the document type. `path`: path of the rendered document. */
export const useSalesPrint = (
  { service, printer }: Printer,
  { name, path }: { name: string; path: (id: string, template: string) => string },
) =>
  usePrint({
    title: name,
    templates: async ({ scene = name }: PrintedDocument) =>
      templateOptions((await service.queryPrintTemplateList({ scenesMark: scene })).data),
    address: (template, { id }) => ({
      address: `${tenantGateway()}/${printer()}${path(encodeURIComponent(id), encodeURIComponent(template))}`,
      query: {},
    }),
    none: `未配置${name}打印模板`,
    onPrint: remotePrint,
  })
