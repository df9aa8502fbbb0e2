/*
 * Holds the lint rules that keep the layers of the code apart and old browsers working. Small
 * builders at the top turn import patterns and syntax selectors into rule entries, and the
 * exported list applies them to sets of files. Where several blocks match a file, the later one
 * replaces the options of the same rule instead of adding to them. A narrower block therefore has
 * to repeat whatever it wants to keep, and the order of the blocks matters.
 */
import js from '@eslint/js'
import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import { defineConfig } from 'eslint/config'
import ts from 'typescript-eslint'

const BROWSER = ['window', 'document', 'localStorage', 'sessionStorage', 'fetch', 'location', 'history', 'navigator']
/**
 * From vant only names that begin with `show` or `close` are barred: `showToast` is reported,
 * while `Button` passes.
 */
const platformOnly = [
  {
    group: ['@capacitor*/*', '@capgo/*', '@aparajita/*', 'capacitor-*'],
    message: 'Ask `phone` of the platform layer.',
  },
  { group: ['@tiptap/*'], message: 'Use `RichEditor` of the platform layer.' },
  { group: ['vant'], importNamePattern: '^(show|close)', message: 'Use the feedback of the platform layer.' },
  { group: ['**/gateway/**'], message: 'The stand-in gateway is never part of the app.' },
]
/**
 * Gives the whole rule entry at once. Pass all the patterns in one call, as a second spread of it
 * in the same `rules` would overwrite the first.
 */
const forbid = (...patterns) => ({ '@typescript-eslint/no-restricted-imports': ['error', { patterns }] })
const forbidSyntax = (...selectors) => ({ 'no-restricted-syntax': ['error', ...selectors] })
// The types of Node and the DOM offer these whatever the compiler's `lib` says.
const tooNew = [
  'CallExpression[callee.property.name=/^(at|randomUUID|canParse)$/]',
  'CallExpression[callee.name=/^(structuredClone|requestIdleCallback|reportError)$/]',
  'MemberExpression[object.name=AbortSignal]',
].map((selector) => ({ selector, message: 'Chrome 90 or iOS 15.0 lacks this.' }))
/**
 * Reports `...{ a: 1 }` and `const [a, b] = [1, 2]`, the latter also with `as` behind the array.
 */
const packed = [
  'SpreadElement > ObjectExpression',
  'VariableDeclarator[id.type=ArrayPattern] > ArrayExpression',
  'VariableDeclarator[id.type=ArrayPattern] > TSAsExpression > ArrayExpression',
].map((selector) => ({ selector, message: 'Write them out, one on each line.' }))
/**
 * `Object.assign({}, patch)` passes, since its target is a fresh literal; `Object.assign(user,
 * patch)` is reported.
 */
const uncheckedWrite = {
  selector:
    'CallExpression[callee.object.name=Object][callee.property.name=assign]:not([arguments.0.type=/^(Object|Array)Expression$/])',
  message: '`assign` of common/values checks names and types.',
}
/**
 * Types may still be imported from a higher layer, as `import type` leaves nothing behind at run
 * time.
 */
const above = (...group) => ({ group, allowTypeImports: true, message: 'A layer uses only the layers below it.' })

export default defineConfig(
  { ignores: ['**/dist', 'dist-phone', 'dist-web', 'android', 'ios', 'test-results'] },
  js.configs.recommended,
  ts.configs.strict,
  vue.configs['flat/recommended'],
  prettier,
  {
    languageOptions: { parserOptions: { parser: ts.parser } },
    rules: {
      'no-undef': 'off', // the compiler's job
      eqeqeq: ['error', 'smart'],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
      'vue/no-v-html': 'error',
      'vue/require-default-prop': 'off',
      // Routes name the files, and the server's snake case reaches properties and events.
      'vue/multi-word-component-names': 'off',
      'vue/prop-name-casing': 'off',
      ...forbidSyntax(...packed),
    },
  },
  {
    // A forgotten `await` inside a guard frees its flag at once.
    files: ['src/**/*.{ts,vue}'],
    languageOptions: { parserOptions: { projectService: true, extraFileExtensions: ['.vue'] } },
    rules: { '@typescript-eslint/no-floating-promises': 'error' },
  },
  {
    files: ['src/**'],
    ignores: ['src/platform/**', 'src/testing/**', '**/*.test.ts'],
    rules: { 'no-console': 'error', 'no-restricted-globals': ['error', ...BROWSER], ...forbid(...platformOnly) },
  },
  {
    files: ['src/{common,store,language}/**'],
    ignores: ['**/*.test.ts'],
    rules: forbid(...platformOnly, above('@/pages*', '@/static/js/*', '@/components/*', '@/mixins/*')),
  },
  {
    files: ['src/static/js/**'],
    ignores: ['**/*.test.ts'],
    rules: forbid(...platformOnly, above('@/pages*', '@/components/*', '@/mixins/*')),
  },
  {
    files: ['src/platform/**', 'src/api/**'],
    ignores: ['**/*.test.ts'],
    rules: forbid(above('@/pages*', '@/static/*', '@/components/*', '@/common/*', '@/store', '@/language')),
  },
  {
    files: ['src/**'],
    ignores: ['src/testing/**', '**/*.test.ts'],
    rules: forbidSyntax(...tooNew, ...packed),
  },
  {
    files: ['src/**'],
    ignores: ['src/platform/**', 'src/testing/**', '**/*.test.ts'],
    rules: forbidSyntax(...tooNew, ...packed, uncheckedWrite),
  },
  { files: ['gateway/**'], rules: forbid(above('@/*')) },
  {
    files: ['gateway/{rules,kinds,areas}/**'],
    ignores: ['**/*.test.ts'],
    rules: forbid(above('@/*'), { group: ['**/demo', '**/demo/**'], message: 'The rules work with any records.' }),
  },
  {
    files: ['gateway/records/**'],
    rules: forbid(above('@/*'), {
      regex: '/(demo|rules|kinds|areas|handlers)\\b',
      message: 'Records import only records.',
    }),
  },
  { files: ['**/*.test.ts', 'e2e/**'], rules: { '@typescript-eslint/no-non-null-assertion': 'off' } },
)
