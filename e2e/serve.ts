import { preview } from 'vite'
import type { TestProject } from 'vitest/node'

declare module 'vitest' {
  export interface ProvidedContext {
    address: string
  }
}

/** Serves the built app with the embedded backend, as `npm start` does. */
export default async function serve(project: TestProject) {
  const server = await preview({ root: `${import.meta.dirname}/..`, preview: { port: 0, host: '127.0.0.1' }, logLevel: 'error' })
  project.provide('address', server.resolvedUrls!.local[0])
  return () => server.close()
}
