import { browserHost } from './browser'
import type { Host } from './host'
import { phoneHost, type FactoryHost } from './phone'

const { factoryHost } = globalThis as { factoryHost?: FactoryHost }

/** The device that the app runs on. */
export const host: Host = factoryHost ? phoneHost(factoryHost) : browserHost
