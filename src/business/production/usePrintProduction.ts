import { $industryItem, tenantGateway } from '@/api/industryItem'
import { remotePrint, usePrint } from '@/components/printing/usePrint'
import { templateOptions } from '@/components/printing/usePrintDocument'
import { production } from './service'

interface Printed<Record> {
  title: string
  /** What the templates are for. */
  scene: string
  /** The service that draws it. */
  path: string
  /** The process for which a template is made, where each has its own. */
  nodeOf?: (record: Record) => string | undefined
  /** What that service is told of a record. */
  given: (record: Record) => { [field: string]: string }
}

/** Prints something of production as the templates draw it. */
export const usePrintProduction = <Record extends object>({ title, scene, path, nodeOf, given }: Printed<Record>) =>
  usePrint<Record>({
    title,
    templates: async record => {
      const asked = { scenesMark: scene, templateCode: '' as const, templateCodes: [] as [], nodeCode: nodeOf?.(record) }
      return templateOptions((await production.queryPrintTemplate(asked)).data)
    },
    address: (templateCode, record) => ({
      address: `${tenantGateway()}/${$industryItem.getPrefix()}me/v2/web/kzrMePrinter/${path}`,
      query: { ...given(record), templateCode, isRemote: '1' },
    }),
    none: '该工序未配置打印模板',
    onPrint: remotePrint,
  })
