import { cpSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import tailwind from '@tailwindcss/vite'
import vue from '@vitejs/plugin-vue'
import { VantResolver } from 'unplugin-vue-components/resolvers'
import components from 'unplugin-vue-components/vite'
import { defineConfig, type Plugin, type Rolldown } from 'vite'
import app from './app.json' with { type: 'json' }
import { pictures, publicDir } from './assets/pictures.ts'
import { iconFonts } from './src/icons.js'

/** Vant's rules for plain elements would beat every utility class, so its files go into a layer below them. Its icon font is dropped, since theme.css draws its icons. */
const vantLayer = {
  postcssPlugin: 'vant-layer',
  Once(root: any, { AtRule }: any) {
    if (!root.source?.input.file?.includes('/node_modules/vant/')) return
    root.walkAtRules('font-face', (font: any) => font.remove())
    const layer = new AtRule({ name: 'layer', params: 'vant', nodes: root.nodes })
    root.removeAll().append(layer)
  },
}

/** A module goes into the first of these chunks that takes it, together with what it imports. The bundler places the rest. */
const chunks: Rolldown.CodeSplittingGroup[] = [
  // Vant's rules override each other by their order. In several sheets, that order would depend on which page was opened first.
  { name: 'vant', test: /node_modules[\\/]vant[\\/].*\.css$/ },
  { name: 'first', tags: ['$initial'] },
  { name: 'all', test: /styles[\\/]all\.css$/ },
  // Every signed-in start needs these. Left alone, they would come as some eighty files in several waves.
  { name: 'signed-in', test: /src[\\/](services[\\/]services\.ts|pages[\\/]home[\\/]index\.vue)$/ },
]

/** What the PDF reader fetches when a file needs it: the tables of Chinese fonts that the file lacks, and the decoders of scanned pages. */
const pdfParts: Plugin = {
  name: 'pdf-parts',
  configResolved() {
    for (const folder of ['cmaps', 'wasm']) cpSync(`node_modules/pdfjs-dist/${folder}`, `${publicDir}/pdf/${folder}`, { recursive: true })
  },
}

/** `v-sending` needs no import, like the components. */
const sending = { type: 'directive' as const, resolve: (name: string) => name === 'Sending' ? { name: 'vSending', from: '@/components/directives/sending' } : undefined }

export const resolve = { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } }
const { ios, androidWebView } = app.lowestSystems
const isLogicTest = !!process.env.VITEST

export default defineConfig(({ mode }) => ({
  resolve,
  plugins: [
    vue({ template: { transformAssetUrls: false }, features: { optionsAPI: false } }),
    !isLogicTest && [tailwind(), pictures(), pdfParts],
    components({ dirs: ['src/components'], resolvers: [VantResolver({ importStyle: !isLogicTest }), sending], dts: !isLogicTest && 'components.d.ts' }),
  ],
  // The list replaces Vite's own. The back end keeps tokens and password hashes in .data.
  server: { fs: { deny: ['.env', '.env.*', '*.{crt,pem,key,p12,pfx}', '.npmrc', '**/.git/**', '**/.data/**'] } },
  optimizeDeps: { include: ['@vant/touch-emulator', 'dompurify', 'squire-rte'] },
  define: { 'import.meta.env.VERSION': JSON.stringify(app.version.name), 'import.meta.env.LOWEST_IOS': JSON.stringify(ios) },
  css: { postcss: { plugins: [vantLayer, iconFonts] } },
  build: {
    target: [`ios${ios}`, `safari${ios}`, `chrome${androidWebView}`, 'firefox128'],
    chunkSizeWarningLimit: 1000,
    reportCompressedSize: false,
    modulePreload: { polyfill: false },
    rolldownOptions: {
      input: mode === 'gallery' ? 'gallery/index.html' : 'index.html',
      output: { codeSplitting: { groups: chunks } },
      // The debug console runs what is typed into it. A busy machine's timings are nobody's fault.
      checks: { eval: false, pluginTimings: false, bundlerTimings: false },
    },
  },
}))
