// Installs what is missing, builds the app and serves it together with the embedded backend.
import { serveApp } from './serve.mjs'

const server = await serveApp()
server.printUrls()
