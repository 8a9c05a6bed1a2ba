import { $industryItem, tenantGateway } from '@/api/industryItem'
import { remotePrint, usePrint } from '@/components/printing/usePrint'
import { templateOptions } from '@/components/printing/usePrintDocument'
import { production } from './service'

interface PrintOptions<Record> {
  title: string
  /** Purpose for which the templates are offered. */
  scene: string
  /** Path of the service that creates the document. */
  path: string
  /** Code of the process, if each process has its own templates. */
  nodeOf?: (record: Record) => string | undefined
  /** Query parameters of a record for the print service. */
  queryOf: (record: Record) => { [field: string]: string }
}

/** Prints production records with one of the templates of the tenant. */
export const usePrintProduction = <Record extends object>({ title, scene, path, nodeOf, queryOf }: PrintOptions<Record>) =>
  usePrint<Record>({
    title,
    templates: async record => {
      const templateQuery = { scenesMark: scene, templateCode: '' as const, templateCodes: [] as [], nodeCode: nodeOf?.(record) }
      return templateOptions((await production.queryPrintTemplate(templateQuery)).data)
    },
    address: (templateCode, record) => ({
      address: `${tenantGateway()}/${$industryItem.getPrefix()}me/v2/web/kzrMePrinter/${path}`,
      query: { ...queryOf(record), templateCode, isRemote: '1' },
    }),
    none: '该工序未配置打印模板',
    onPrint: remotePrint,
  })
