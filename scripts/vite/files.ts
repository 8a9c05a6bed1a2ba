import type { Rolldown } from 'vite'

type Groups = Extract<Rolldown.OutputOptions['codeSplitting'], object>['groups']

/** What any page may stand on: also what pages of several trades ask the warehouse, and what all reports of production share. */
const common =
  /^\0|\/(node_modules|static)\/|\/src\/(kit|api|utils|components|business\/(warehouse\/(service|places\.ts)|production\/common))\b|\/package\.json$/
/** A trade, or what an edition has of one. What the sign-in needs comes with the start. */
const area = /\/src\/(?:business|pages)\/(?!launch|login)((?:_\w+|vantrel|lumbrisk)\/\w+|\w+)\//
const areaOf = (id: string) => area.exec(id)?.[1].replace('/', '-')
/** The tasks of vantrel and lumbrisk have pages of their own, so nobody needs those of the others too. */
const partOf = (id: string) => (id.includes('/business/production/workshop/') ? 'workshop' : areaOf(id))
/** What the lists of screens are made of, with the clients of those pages. */
const namesScreens =
  /\/src\/business\/.*(?<!service)\/(index|screens)\.ts$|\/production\/workshop\/(.*\/)?(service|calls|links|records|taskChoices)\.ts$/

/**
 * Which sources share a file of the built app. Each file costs a phone a wait for the network, so what several screens need
 * comes as few. But a file is named after its content and names those that it loads: a changed word renames all that stand
 * above it. So what changes often stands above, in files that little else names.
 */
const groups: Groups = [
  // Only wanted with a map.
  { name: 'maps', test: /\/echarts\/lib\/(chart\/map|coord\/geo|component\/(geo|helper\/(MapDraw|[Rr]oam|interaction)))/ },
  // Large, and only wanted where something is drawn. It names no file of the app, so an update does not load it anew.
  { name: 'charts', test: /\/node_modules\/(echarts|zrender|tslib)\/|\/charts\/library\.ts$/ },
  { name: 'packages', tags: ['$initial'], test: /^\0|\/node_modules\// },
  { name: 'base', tags: ['$initial'], test: common },
  // The viewer of documents is the largest part of the app, and only wanted by whoever opens one.
  { name: 'documents', test: /\/pdfjs-dist\/|\/src\/components\/printing\/pdf(?!.*\.css$)/i, minShareCount: 2 },
  // Above the controls, of which they are made, and only wanted where a record has files.
  { name: 'pictures', test: /(\/vant\/es\/image(-preview)?|\/src\/components\/files)\/(?!.*\.css$)/, minShareCount: 2 },
  // Only boards and reports draw something. Figures stand on other screens too.
  { name: 'drawings', test: /\/src\/components\/charts\/(?!figure|change)(?!.*\.css$)/i, minShareCount: 2 },
  // What the menu shows. All else that screens are made of comes while the user reads it.
  {
    name: 'menu',
    test: /^\0|\/static\/|\/vant\/es\/(tabs?|sticky|swipe|swipe-item|composables)\/|\/src\/(components\/home|api\/(messages|avatar|portalFile|industryItem)|kit\/pages\/link)/,
    minShareCount: 2,
  },
  { name: 'controls', test: common, minShareCount: 2 },
  { debugName: 'styles', name: areaOf, test: /\.css$/ },
  // These name every screen of a trade, and so are renamed with each.
  { debugName: 'screens', name: id => `${partOf(id)}Screens`, test: namesScreens },
  {
    debugName: 'shared',
    // A screen keeps a file of its own, even where another is made of it.
    name: (id, sources) => (sources.getModuleInfo(id.replace(/\?.*/, ''))?.dynamicImporters.length ? undefined : partOf(id)),
    minShareCount: 2,
  },
]

// The groups are layers that import downwards only, so none has to take along what another one holds.
export const codeSplitting = { groups: groups.map(group => ({ ...group, includeDependenciesRecursively: false })) }
