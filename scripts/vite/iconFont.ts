import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'

/** Moves the icon font of the control set into a file of its own. Within the styles, it would delay the first screen. */
export function iconFont(): Plugin {
  let folder = ''
  return {
    name: 'icon-font',
    apply: 'build',
    enforce: 'pre',
    configResolved({ cacheDir }) {
      folder = cacheDir
    },
    transform: {
      filter: { id: /vant\/es\/icon\/index\.css/ },
      handler(styles) {
        // The font is followed by an older format from an external host, which is removed.
        const font = /url\(data:font\/woff2;[^,]*base64,([\w+/=]+)\)[^;}]*/.exec(styles)
        if (!font) return this.error('The icon font is not where it was.')
        mkdirSync(folder, { recursive: true })
        const file = join(folder, 'icons.woff2')
        writeFileSync(file, Buffer.from(font[1], 'base64'))
        return styles.replace(font[0], `url(${file}) format("woff2")`)
      },
    },
  }
}
