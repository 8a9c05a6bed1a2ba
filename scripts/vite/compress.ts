/*
 * Answers requests for built files with compressed copies held in memory. A request passes the
 * method check, the file lookup, the choice of an encoding and the comparison of version tags. One
 * that drops out goes to the next handler, except that a missing asset gets a 404 and an unchanged
 * file a 304. The caching header is set before the encoding is chosen, so it is already on the
 * response when a file is passed on uncompressed.
 */
import { readFile, stat } from 'node:fs/promises'
import { extname, resolve, sep } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress, constants, gzip } from 'node:zlib'
import type { Connect, ResolvedConfig } from 'vite'

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.webmanifest': 'application/manifest+json',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
}

/**
 * The order is a preference: a browser that accepts `gzip, deflate, br` gets `br`, since the first
 * name found in its header wins.
 */
const encodings: Record<string, (content: Buffer) => Promise<Buffer>> = {
  br: content => promisify(brotliCompress)(content, { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } }),
  gzip: content => promisify(gzip)(content),
}

/** Serves the built files compressed, and lets browsers cache the assets, whose names change with their content. */
export function compress({ root, build }: Pick<ResolvedConfig, 'root' | 'build'>): Connect.NextHandleFunction {
  const folder = resolve(root, build.outDir)
  const compressedFiles = new Map<string, Promise<Buffer>>()

  return async (incoming, outgoing, next) => {
    if (incoming.method !== 'GET' && incoming.method !== 'HEAD') return next()
    try {
      const { pathname } = new URL(incoming.url ?? '/', 'http://app')
      // The added dot makes the path relative, since `resolve` would drop `folder` before an
      // absolute one: `/assets/a.js` becomes `./assets/a.js`. A malformed escape throws and ends
      // in `next(error)`.
      const file = resolve(folder, `.${decodeURIComponent(pathname === '/' ? '/index.html' : pathname)}`)
      // With the separator, a file in `dist-old` does not count as one in `dist`.
      const fileStats = file.startsWith(folder + sep) ? await stat(file).catch(() => undefined) : undefined
      const isAsset = pathname.startsWith('/assets/')
      if (!fileStats?.isFile()) {
        // A missing asset must not be answered with the start page, which browsers would cache under its name.
        if (isAsset) return void outgoing.writeHead(404).end()
        return next()
      }
      outgoing.setHeader('cache-control', isAsset ? 'public, max-age=31536000, immutable' : 'no-cache')
      const type = types[extname(file)]
      const encoding = Object.keys(encodings).find(name => String(incoming.headers['accept-encoding']).includes(name))
      if (!type || !encoding) return next()
      const version = `"${fileStats.mtimeMs.toString(36)}-${encoding}"`
      const headers = { 'content-type': type, 'content-encoding': encoding, vary: 'accept-encoding', etag: version }
      if (incoming.headers['if-none-match'] === version) return void outgoing.writeHead(304, headers).end()
      const key = `${file} ${version}`
      // The map holds the promise, so requests that arrive during the first compression wait for
      // it instead of starting another.
      if (!compressedFiles.has(key)) compressedFiles.set(key, readFile(file).then(encodings[encoding]))
      const content = await compressedFiles.get(key)!
      outgoing.writeHead(200, { ...headers, 'content-length': content.length }).end(content)
    } catch (error) {
      next(error)
    }
  }
}
