import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const toCamelCase = (tag: string) => tag.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase())

// Vue would take such a variable for the component, which sends the type checker into a circular reference.
test('no variable bears the name of a tag in its file', () => {
  const found = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(name => name.endsWith('.vue')).flatMap((file) => {
    const text = readFileSync(`src/${file}`, 'utf8')
    const tags = new Set([...text.matchAll(/<([a-z]+(?:-[a-z]+)+)/g)].map(([, tag]) => toCamelCase(tag!)))
    return [...text.matchAll(/^(?:const|let|function) (\w+)/gm)].filter(([, name]) => tags.has(name!)).map(([, name]) => `${file}: ${name}`)
  })
  expect(found).toEqual([])
})
