import { tenantGateway } from '@/api/industryItem'
import type { ApiResponse } from '@/api/request'
import { templateOptions, type PrintTemplate } from '@/components/printing/usePrintDocument'
import { remotePrint, usePrint } from '@/components/printing/usePrint'

interface Printer {
  service: { queryPrintTemplateList: (asked: { scenesMark: string }) => Promise<ApiResponse<PrintTemplate[]>> }
  /** Where the service draws its documents, as seen from the tenant's own gateway. */
  printer: () => string
}

/** A stored document. `scene`: what it is called among the templates, if not by the name of its kind. */
interface Printed {
  id: string
  scene?: string
}

/** Prints what was delivered or returned. `name`: of the kind of document. `path`: of the one that is drawn. */
export const useSalesPrint = (
  { service, printer }: Printer,
  { name, path }: { name: string; path: (id: string, template: string) => string },
) =>
  usePrint({
    title: name,
    templates: async ({ scene = name }: Printed) =>
      templateOptions((await service.queryPrintTemplateList({ scenesMark: scene })).data),
    address: (template, { id }) => ({
      address: `${tenantGateway()}/${printer()}${path(encodeURIComponent(id), encodeURIComponent(template))}`,
      query: {},
    }),
    none: `未配置${name}打印模板`,
    onPrint: remotePrint,
  })
