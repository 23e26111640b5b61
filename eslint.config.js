/*
 * Builds the lint rules from a list of entries, where a later one overrides an earlier one for the
 * files that both match. General rules come first, then those for Vue files, for imports and for
 * the clock. Prettier's entry is last, so that it can turn off layout rules that the entries
 * before it turned on.
 */
import { defineConfig, globalIgnores } from 'eslint/config'
import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'
import { imports } from './scripts/imports.mjs'

/**
 * Matches `{ ...{ a: 1 } }`, but not `{ ...(x ? { a: 1 } : {}) }`, where the literal isn't
 * directly below the spread.
 */
const spreadOfLiteral = {
  selector: 'ObjectExpression > SpreadElement > ObjectExpression',
  message: 'Write the fields into the object itself, so that their names are checked.',
}

export default defineConfig(
  globalIgnores(['dist', '.cache', '.data', 'test-results']),
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  {
    rules: {
      'no-eval': 'error',
      'no-implied-eval': 'error',
      'no-new-func': 'error',
      'no-restricted-syntax': ['error', spreadOfLiteral],
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', varsIgnorePattern: '^_', ignoreRestSiblings: true },
      ],
      '@typescript-eslint/no-unused-expressions': ['error', { allowShortCircuit: true, allowTernary: true }],
    },
  },
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
    rules: {
      'vue/block-lang': ['error', { script: { lang: 'ts' } }],
      // A page is named after its route, and a prop that may be missing says so in its type.
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/attributes-order': 'off',
      // Parts of a page may work on the page's own state, which is handed to them whole.
      'vue/no-mutating-props': ['error', { shallowOnly: true }],
      // Markup goes through the one rich-text component.
      'vue/no-v-html': 'error',
      'vue/no-restricted-syntax': [
        'error',
        {
          selector:
            'VElement[rawName="PopupShell"]:not(:has(VElement[rawName=/^h[12]$/])):not(:has(VAttribute[parent.parent.rawName="PopupShell"]:matches([key.name="label"], [key.argument.name="label"])))',
          message: 'Screen readers need a name for the popup: a heading in it, or a `label`.',
        },
      ],
    },
  },
  { files: ['src/**', 'backoffice/**'], plugins: { app: { rules: { imports } } }, rules: { 'app/imports': 'error' } },
  {
    files: ['src/**'],
    ignores: ['src/engine/**', 'src/core/clock.ts', '**/*.test.ts', '**/testing.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        spreadOfLiteral,
        {
          selector:
            'CallExpression[callee.object.name="Date"][callee.property.name="now"], NewExpression[callee.name="Date"][arguments.length=0]',
          message: 'The clock of a phone may be wrong: core/clock.ts tells the time.',
        },
      ],
    },
  },
  prettier,
)
