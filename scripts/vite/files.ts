import type { Rolldown } from 'vite'

type Groups = Extract<Rolldown.OutputOptions['codeSplitting'], object>['groups']

/** Sources that any page may import, including the parts of warehouse and production that several trades share. */
const common =
  /^\0|\/(node_modules|static)\/|\/src\/(kit|api|utils|components|business\/(warehouse\/(service|places\.ts)|production\/common))\b|\/package\.json$/
/**
 * Folder of a trade, or of the part that an edition has of its own. Launch and sign-in are excluded, since they are loaded at the
 * start.
 */
const area = /\/src\/(?:business\/(\w+)|pages\/(?!launch|login)(home|approval|users|print|\w+\/\w+))\//
function areaOf(id: string) {
  const [, trade, pages] = area.exec(id) ?? []
  return trade ?? pages?.replace('/', '-')
}
/**
 * Production tasks of vantrel and lumbrisk have a file of their own, since their users do not need the pages of other editions.
 */
const partOf = (id: string) => (id.includes('/business/production/workshop/') ? 'workshop' : areaOf(id))
/** Modules that the tables of screens consist of, with the services and records of `production/workshop`. */
const screenModules =
  /\/src\/business\/.*(?<!service)\/(index|screens)\.ts$|\/production\/workshop\/(.*\/)?(service|calls|links|records|taskChoices)\.ts$/

/**
 * Rules by which sources share a file of the built app. Each file costs a round trip on the network, so code that several screens
 * need is in few files. But a file name contains a hash of the content, so a change also renames all files that import the
 * changed one. Code that changes often is therefore in files that few others import.
 */
const groups: Groups = [
  // Only needed for maps.
  { name: 'maps', test: /\/echarts\/lib\/(chart\/map|coord\/geo|component\/(geo|helper\/(MapDraw|[Rr]oam|interaction)))/ },
  // Large, and only needed for charts. The library imports no file of the app, so an update does not reload it.
  { name: 'charts', test: /\/node_modules\/(echarts|zrender|tslib)\/|\/charts\/library\.ts$/ },
  { name: 'packages', tags: ['$initial'], test: /^\0|\/node_modules\// },
  { name: 'base', tags: ['$initial'], test: common },
  // The document viewer is the largest part of the app, and only needed when a document is opened.
  { name: 'documents', test: /\/pdfjs-dist\/|\/src\/components\/printing\/pdf(?!.*\.css$)/i, minShareCount: 2 },
  // File previews import the controls, and are only needed for records with files.
  { name: 'pictures', test: /(\/vant\/es\/image(-preview)?|\/src\/components\/files)\/(?!.*\.css$)/, minShareCount: 2 },
  // Charts are only drawn on boards and in reports. Figures are excluded, since other screens show them as well.
  { name: 'drawings', test: /\/src\/components\/charts\/(?!figure|change)(?!.*\.css$)/i, minShareCount: 2 },
  // Code of the menu. The code that other screens share is loaded while the user reads the menu.
  {
    name: 'menu',
    test: /^\0|\/static\/|\/vant\/es\/(tabs?|sticky|swipe|swipe-item|composables)\/|\/src\/(components\/home|api\/(messages|avatar|portalFile|industryItem)|kit\/pages\/link)/,
    minShareCount: 2,
  },
  { name: 'controls', test: common, minShareCount: 2 },
  { debugName: 'styles', name: areaOf, test: /\.css$/ },
  // These files import every screen of a trade, so a change in any of them renames the file.
  { debugName: 'screens', name: id => `${partOf(id)}Screens`, test: screenModules },
  {
    debugName: 'shared',
    // A screen has a file of its own, even if another screen imports it.
    name: (id, sources) => (sources.getModuleInfo(id.replace(/\?.*/, ''))?.dynamicImporters.length ? undefined : partOf(id)),
    minShareCount: 2,
  },
]

// The groups are layers that only import lower ones, so a group need not include its dependencies.
export const codeSplitting = { groups: groups.map(group => ({ ...group, includeDependenciesRecursively: false })) }
