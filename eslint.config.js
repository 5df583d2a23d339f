const { defineConfig, globalIgnores } = require('eslint/config');
const hooks = require('eslint-plugin-react-hooks');
const tseslint = require('typescript-eslint');

const engine = require('./tools/lint/phone_engine');

/** Libraries of the phone stand behind src/platform; nothing else imports them. */
const phoneLibraries = {
  patterns: [
    {
      regex:
        '^(expo-(?!font$)|@react-native-community/|react-native-(maps|webview|webrtc|otp-verify|nfc)|maplibre-gl|hls\\.js|idb-keyval)',
      message: 'Use the leaf in src/platform, or add one.',
    },
  ],
  paths: [
    { name: 'react-native', importNames: ['Platform'], message: 'Only src/platform tells one platform from another.' },
    { name: 'react-native', importNames: ['Alert'], message: 'Use Alert of @/core/dialogs/alerts.' },
    { name: 'react-native', importNames: ['Modal'], message: 'Use Overlay or Sheet, which show toasts above them.' },
    {
      name: 'react-native',
      importNames: ['AppState', 'Linking', 'Vibration'],
      message: 'Use the leaf in src/platform.',
    },
  ],
};

/** TypeScript looks for no unknown fields in it. */
const spreadLiteral = {
  selector: 'ObjectExpression > SpreadElement > ObjectExpression',
  message: 'Write its properties straight into the object.',
};

/** What a screen reader in a browser would not be told. */
const unspoken = [
  {
    selector: 'JSXAttribute[name.name="accessibilityState"]',
    message: 'A browser drops it: use aria-checked, aria-expanded, aria-busy or disabled.',
  },
  {
    selector: 'JSXOpeningElement:has(> JSXAttribute[value.value="button"]) > JSXAttribute[name.name="aria-selected"]',
    message: 'A button cannot be selected: make it a tab, or a radio or checkbox with aria-checked.',
  },
  {
    selector:
      'JSXOpeningElement[name.name="ActivityIndicator"]:not(:has(> JSXAttribute[name.name=/^(aria-hidden|aria-label|accessibilityLabel)$/]))',
    message: 'Name the spinner, or make it aria-hidden where its button or its text says it all.',
  },
  {
    selector:
      'JSXOpeningElement[name.name="View"]:has(> JSXAttribute[name.name=/^(aria-label|accessibilityLabel)$/]):not(:has(> JSXAttribute[name.name=/^(role|accessibilityRole)$/])):not(:has(> JSXSpreadAttribute))',
    message: 'A browser drops the name of a view without a role: give it one, such as "img" or "group".',
  },
];

/** A plain object that names from outside are looked up in. */
const openTable = {
  selector:
    ':matches(Program, ExportNamedDeclaration) > VariableDeclaration > VariableDeclarator[init.type="ObjectExpression"] > Identifier TSTypeReference[typeName.name="Record"] > TSTypeParameterInstantiation > TSStringKeyword:first-child',
  message: 'It also answers to "constructor": make it with table of @/core/text/table.',
};

const message = 'The phone does not have it.';
const notOnThePhone = {
  'no-restricted-globals': [
    'error',
    ...[...engine.foreignGlobals, ...engine.missingGlobals].map((name) => ({ name, message })),
    { name: 'encodeURIComponent', message: 'It throws on half an emoji: use encodeText of @/core/text/encode.' },
  ],
  'no-restricted-properties': [
    'error',
    ...engine.missingOfArrays.map((property) => ({ property, message })),
    ...Object.entries(engine.missingMembers).flatMap(([object, names]) =>
      names.map((property) => ({ object, property, message })),
    ),
    ...['multiSet', 'multiRemove', 'multiMerge', 'mergeItem'].map((property) => ({
      property,
      message: 'It opens a second connection to the store, which any other write locks out.',
    })),
  ],
};

/** A moment in the future passes for a fresh one. Another machine's clock is better compared the other way round. */
const age = 'BinaryExpression[operator=/^[<>]=?$/] > BinaryExpression[operator="-"]';
const handmadeAge = {
  selector: `:matches(${age}[left.name="now"], ${age}[left.callee.object.name="Date"])`,
  message: "Use msSince of core/time: a phone's clock may be put back.",
};

const plainText = { name: 'react-native', importNames: ['Text'], message: 'Use the Text of the kit.' };
/** Scripts of embedded pages run in a browser, on a phone too. */
const PAGES = ['src/fleet/shared/video/page/**', 'src/drive/pages/*/**'];
/** Shown when everything else has failed, the theme too. */
const lastResort = 'src/shell/start/error_boundary.tsx';

module.exports = (async () => {
  const own = (await import('./tools/lint/rules.mjs')).default;
  return defineConfig([
    globalIgnores(['dist', '.cache', 'shots', 'android', 'public/embedded', 'src/i18n/tables', 'src/assets']),
    tseslint.configs.recommended,
    hooks.configs.flat.recommended,
    {
      plugins: { own },
      rules: {
        '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
        '@typescript-eslint/consistent-type-imports': ['error', { disallowTypeAnnotations: false }],
        'no-console': 'error',
        eqeqeq: ['error', 'always'],
        'no-restricted-syntax': ['error', spreadLiteral],
      },
    },
    {
      files: ['src/**'],
      rules: {
        'own/wrapped-text': 'error',
        'own/directions': 'error',
        'no-restricted-syntax': ['error', spreadLiteral, ...unspoken],
      },
    },
    {
      files: ['src/**'],
      ignores: ['src/{platform,i18n}/**', ...PAGES, '**/*.test.*'],
      rules: { 'no-restricted-syntax': ['error', spreadLiteral, ...unspoken, openTable, handmadeAge] },
    },
    { files: ['src/**'], ignores: ['src/platform/**'], rules: { 'no-restricted-imports': ['error', phoneLibraries] } },
    {
      files: ['src/**'],
      ignores: ['src/{core,platform}/**', 'src/kit/look/text.tsx', lastResort, '**/*.test.*'],
      rules: {
        'no-restricted-imports': ['error', { ...phoneLibraries, paths: [...phoneLibraries.paths, plainText] }],
      },
    },
    {
      files: ['src/**'],
      ignores: ['src/{core/theme,platform}/**', ...PAGES, lastResort, '**/*.test.*'],
      rules: { 'own/named': 'error' },
    },
    {
      files: ['src/**'],
      ignores: ['**/*.{web,test,fake}.*', '**/testing.*', 'src/platform/**/browser/**', ...PAGES],
      rules: notOnThePhone,
    },
    {
      files: ['**/*.test.{ts,tsx}', 'demo_server/**', 'bench/**', 'e2e/**', 'tools/**', '*.js'],
      rules: {
        'no-console': 'off',
        '@typescript-eslint/no-require-imports': 'off',
        // What a test file sets up for its tests is named like a hook.
        'react-hooks/rules-of-hooks': 'off',
      },
    },
  ]);
})();
