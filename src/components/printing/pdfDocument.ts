import './pdfNeeds'
import { getDocument, PDFWorker, type PDFDocumentProxy } from 'pdfjs-dist/legacy/build/pdf.mjs'
// oxlint-disable-next-line import/default -- the build makes it
import DrawingWorker from './pdfWorker?worker'

export type Pdf = PDFDocumentProxy

/** What a document may leave to its reader: Chinese character tables, the standard fonts, decoders of scanned pictures. */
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
    const answer = await fetch(await parts[path]())
    return new Uint8Array(await answer.arrayBuffer())
  }
}

// Pictures come as plain pixels, which the oldest web views can copy from page to page.
const settings = { BinaryDataFactory: PartLoader, isEvalSupported: false, isOffscreenCanvasSupported: false }

/** Opens a document that the app has fetched. `close` ends everything that works on it. */
export function openPdf(file: Blob) {
  const port = new DrawingWorker()
  // The package declares the port as absent.
  const worker = new PDFWorker({ port: port as never })
  const broken = new Promise<never>((_, reject) => port.addEventListener('error', reject))
  const loaded = new Response(file).arrayBuffer().then(data => getDocument({ ...settings, data, worker }).promise)
  return {
    opened: Promise.race([loaded, broken]),
    close() {
      worker.destroy()
      port.terminate()
    },
  }
}
