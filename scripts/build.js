import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { run } from './install.js'

const sourceFolders = ['src', 'assets', 'gallery']
const sourceFiles = ['index.html', 'app.json', 'vite.config.ts', 'package-lock.json', '.env', '.env.local', '.env.production', '.env.production.local']

/** Changes whenever anything changes that a build reads. */
function hashSources() {
  const files = sourceFolders.flatMap(folder => readdirSync(folder, { recursive: true }).map(name => join(folder, name)))
  const hash = createHash('sha1').update(JSON.stringify(Object.entries(process.env).filter(([name]) => name.startsWith('VITE_'))))
  for (const file of [...files.sort(), ...sourceFiles.filter(existsSync)]) {
    if (!file.endsWith('.test.ts') && statSync(file).isFile()) hash.update(file).update(readFileSync(file))
  }
  return hash.digest('hex')
}

/** The hash lies inside the built folder, so any other build that empties the folder removes it too. */
function buildIfChanged(folder, ...options) {
  const stamp = join(folder, '.sources')
  const sources = hashSources()
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === sources && existsSync('components.d.ts')) return
  run('vite', ['build', '--logLevel', 'warn', '--outDir', folder, ...options])
  writeFileSync(stamp, sources)
}

export const galleryFolder = '.cache/gallery'

export const buildApp = () => buildIfChanged('dist')
export const buildGallery = () => buildIfChanged(galleryFolder, '--mode', 'gallery')

if (process.argv[1] === import.meta.filename) buildApp()
