import { readdirSync } from 'node:fs'
import { basename } from 'node:path'
import stylistic from '@stylistic/eslint-plugin'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

/** Each layer may use what stands after it, never what stands before. */
const layers = ['pages', 'components', 'utils', 'composables', 'app', 'store', 'api', 'common', 'platform']
const layering = layers.map((layer, i) => {
  const above = layers.slice(0, i)
  return {
    files: [`src/${layer}/**`],
    rules: {
      'no-restricted-imports': ['error', { patterns: above.map(name => ({ regex: `^@/${name}/`, message: `${layer}/ stands below ${name}/.` })) }],
      // The rule above doesn't see what is loaded on demand.
      'no-restricted-syntax': ['error', ...above.map(name => ({
        selector: `ImportExpression > Literal[value=/^@.${name}./]`,
        message: `${layer}/ stands below ${name}/.`,
      }))],
    },
  }
})

/** The compiler knows these, but the lowest systems of app.json don't have them. */
const tooNew = ['AbortSignal.any', 'URL.parse', 'URL.canParse'].map((name) => {
  const [object, property] = name.split('.')
  return { object, property, message: 'It is missing on the lowest systems that the app supports.' }
})

const registeredTags = new Set(readdirSync('src/components', { recursive: true }).filter(file => file.endsWith('.vue')).map(file => basename(file, '.vue')))

/** Vue looks for a component among the file's own names first: beside an imported table `TaskLevel`, `<task-level>` would draw nothing. */
const tagNames = {
  create(context) {
    const { sourceCode } = context
    const isComponent = ({ node, parent }) => parent?.source?.value.endsWith('.vue') || node.init?.callee?.name === 'defineAsyncComponent'
    const isType = ({ type, node, parent }) => type === 'Type' || [node, parent].some(part => part?.importKind === 'type')
    const names = new Set()
    return sourceCode.parserServices.defineTemplateBodyVisitor?.({
      'VElement[rawName=/-/]'({ rawName, startTag }) {
        const camelCase = rawName.replace(/-(\w)/g, (_, letter) => letter.toUpperCase())
        const pascalCase = camelCase[0].toUpperCase() + camelCase.slice(1)
        const taken = names.has(camelCase) ? camelCase : registeredTags.has(rawName) && names.has(pascalCase) && pascalCase
        if (taken) context.report({ node: startTag, message: `Vue takes the variable ${taken} for this tag. Give it another name.` })
      },
    }, {
      Program() {
        const [module] = sourceCode.scopeManager.globalScope.childScopes
        for (const { name, defs } of module?.variables ?? []) if (!defs.some(def => isComponent(def) || isType(def))) names.add(name)
      },
      'CallExpression[callee.name="defineProps"] > * > TSTypeLiteral > TSPropertySignature > Identifier.key'({ name }) { names.add(name) },
    }) ?? {}
  },
}

export default ts.config(
  { ignores: ['dist', '.cache', '.data', 'android', 'ios', 'components.d.ts'] },
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  stylistic.configs.customize({ semi: false, quotes: 'single', braceStyle: 'stroustrup', commaDangle: 'always-multiline' }),
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
    plugins: { house: { rules: { 'tag-names': tagNames } } },
    rules: { 'house/tag-names': 'error' },
  },
  {
    rules: {
      '@typescript-eslint/no-explicit-any': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      // Areas fill some interfaces by declaration merging.
      '@typescript-eslint/no-empty-object-type': ['error', { allowInterfaces: 'always' }],
      '@stylistic/max-statements-per-line': 'off',
      '@stylistic/max-len': ['error', { code: 160, ignoreStrings: true, ignoreTemplateLiterals: true, ignoreComments: true, ignoreRegExpLiterals: true }],
      '@stylistic/quote-props': ['error', 'as-needed'],
      'vue/component-name-in-template-casing': ['error', 'kebab-case', { registeredComponentsOnly: false }],
      'vue/html-indent': 'off',
      'vue/html-self-closing': ['error', { html: { void: 'never', normal: 'any', component: 'always' } }],
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/first-attribute-linebreak': 'off',
      'vue/no-v-html': 'error',
      'vue/no-restricted-syntax': ['error', {
        selector: 'VElement[name="kz-button"] > VStartTag > VAttribute[key.name.name="on"] > VDirectiveKey > VIdentifier[name=/^(stop|prevent|self)$/]',
        message: 'kz-button keeps its tap to itself and hands out no event: a plain @click does.',
      }],
      'vue/attributes-order': 'off',
      'vue/html-closing-bracket-newline': 'off',
    },
  },
  ...layering,
  {
    files: ['src/pages/**'],
    rules: { 'no-restricted-imports': ['error', { patterns: [{ regex: '\\w/parts/', message: 'What several folders use stands in the parts above them, or in a lower layer.' }] }] },
  },
  { files: ['src/**'], rules: { 'no-restricted-properties': ['error', ...tooNew] } },
)
