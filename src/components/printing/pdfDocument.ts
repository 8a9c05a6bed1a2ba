import './pdfPolyfills'
import { getDocument, PDFWorker, type PDFDocumentProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'
// oxlint-disable-next-line import/default -- the build makes it
import DrawingWorker from './pdfWorker?worker'

export type Pdf = PDFDocumentProxy

/**
 * Files that a document may expect from its viewer: Chinese character tables, standard fonts, and decoders for scanned pictures.
 */
const parts = import.meta.glob<string>(
  [
    '/node_modules/pdfjs-dist/cmaps/{GB,UniGB,Adobe-GB1}*.bcmap',
    '/node_modules/pdfjs-dist/standard_fonts/*.{pfb,ttf}',
    '/node_modules/pdfjs-dist/wasm/{jbig2,openjpeg}.wasm',
  ],
  { query: '?url&no-inline', import: 'default' },
)

class PartLoader {
  async fetch({ filename }: { filename: string }) {
    const path = Object.keys(parts).find(name => name.endsWith(`/${filename}`))
    if (!path) throw new Error(`Not shipped: ${filename}`)
    const response = await fetch(await parts[path]())
    return new Uint8Array(await response.arrayBuffer())
  }
}

// Pictures are decoded to plain pixels, which even the oldest web views can copy between pages.
const settings = { BinaryDataFactory: PartLoader, isEvalSupported: false, isOffscreenCanvasSupported: false }

/** Opens a downloaded document. `close` ends the worker and everything that it does. */
export function openPdf(file: Blob) {
  const port = new DrawingWorker()
  // The types of the package do not allow a port.
  const worker = new PDFWorker({ port: port as never })
  const workerFailed = new Promise<never>((_, reject) => port.addEventListener('error', reject))
  const pdfLoaded = new Response(file).arrayBuffer().then(data => getDocument({ ...settings, data, worker }).promise)
  return {
    loadedPdf: Promise.race([pdfLoaded, workerFailed]),
    close() {
      worker.destroy()
      port.terminate()
    },
  }
}
