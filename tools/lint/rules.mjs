import { readFileSync } from 'node:fs';
import path from 'node:path';

const AREAS = [
  'fleet',
  'history',
  'cameras',
  'reports',
  'fleet_config',
  'fuel_iot',
  'devices',
  'drive',
  'guard',
  'messaging',
  'tasks',
  'organizer',
  'billing',
  'admin',
  'backoffice',
];

/** What each layer may use. The shell is the roof and uses everything. */
const GROUND = ['platform', 'i18n'];
const BELOW = {
  platform: [],
  i18n: [],
  core: GROUND,
  kit: ['core', ...GROUND],
  ...Object.fromEntries(AREAS.map((area) => [area, ['kit', 'core', ...GROUND]])),
};

/** Which part of src/ a file or an import belongs to, and its folder there; undefined for anything outside it. */
function partOf(file, root) {
  const [part, folder] = path.relative(root, file).split(path.sep);
  return part === '..' ? undefined : { part: part.replace(/\.\w+$/, ''), folder };
}

function wrongWay(from, to) {
  if (AREAS.includes(from.part) && from.part === to.part && to.folder === 'routes' && !from.folder.includes('.')) {
    return 'routes.ts imports the screens, so the types that these need stand in route_params.ts';
  }
  if ([from.part, 'config', 'assets'].includes(to.part) || ['shell', 'config'].includes(from.part)) return undefined;
  if (AREAS.includes(from.part) && AREAS.includes(to.part)) {
    return ['api', 'shared'].includes(to.folder) ? undefined : `an area offers only its api/ and shared/ to the others`;
  }
  return BELOW[from.part]?.includes(to.part) ? undefined : `${from.part} may not use ${to.part}`;
}

/** Imports point one way, those of types too: platform ← core ← kit ← areas ← shell. */
const directions = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const root = path.join(context.cwd, 'src');
    const from = partOf(context.filename, root);
    if (!from) return {};
    const check = (node, name) => {
      if (typeof name !== 'string' || !/^(@\/|\.)/.test(name)) return;
      const target = name.startsWith('@/')
        ? path.join(root, name.slice(2))
        : path.resolve(path.dirname(context.filename), name);
      const to = partOf(target, root);
      const why = to && wrongWay(from, to);
      if (why) context.report({ node, message: `Wrong way: ${why}.` });
    };
    return {
      'ImportDeclaration, ExportNamedDeclaration, ExportAllDeclaration, ImportExpression': (node) =>
        check(node, node.source?.value),
      TSImportType: (node) => check(node, node.source?.value),
      'CallExpression[callee.name="require"]': (node) => check(node, node.arguments[0]?.value),
    };
  },
};

const nameOf = (element) =>
  element.name?.type === 'JSXMemberExpression' ? element.name.property.name : (element.name?.name ?? '');

/** Text outside a text element works in a browser and crashes on a phone. */
const wrappedText = {
  meta: { type: 'problem', schema: [] },
  create(context) {
    const check = (node, shown) => {
      if (!shown) return;
      let parent = node.parent;
      while (parent && parent.type !== 'JSXElement' && parent.type !== 'JSXFragment') {
        if (parent.type === 'JSXAttribute') return;
        parent = parent.parent;
      }
      if (!parent) return;
      const name = parent.type === 'JSXFragment' ? '' : nameOf(parent.openingElement);
      if (!/(Text|^Trans|^title|^option|^style|^script)$/.test(name)) {
        context.report({ node, message: `Text must stand in a <Text>, not in <${name}>.` });
      }
    };
    return {
      // Blanks count too, but for those around a line's end, which are dropped.
      JSXText: (node) => check(node, node.value.replace(/\s*\n\s*/g, '')),
      'JSXExpressionContainer > Literal': (node) => typeof node.value === 'string' && check(node, node.value),
      'JSXExpressionContainer > TemplateLiteral': (node) => check(node, 'text'),
    };
  },
};

/** The names of a constant record of src/core/theme by their values; of two names for one value, the later. */
function namesIn(file) {
  const source = readFileSync(new URL(`../../src/core/theme/${file}`, import.meta.url), 'utf8');
  const entries = source.matchAll(/^ {2}'?([^':\n]+)'?: '?([#\w]+)'?,$/gm);
  return new Map([...entries].map(([, name, value]) => [value, name]));
}

const glyphs = namesIn('glyph_map.ts');
const tones = namesIn('tones.ts');
const textSizes = namesIn('text_sizes.ts');

/** What has a name goes by it: glyphs, the plain colours, sizes of text. `eslint --fix` names a glyph. */
const named = {
  meta: { type: 'problem', schema: [], fixable: 'code' },
  create: (context) => ({
    Literal(node) {
      const { value, parent } = node;
      const glyph = typeof value === 'number' && value >= 0xe000 && glyphs.get(String(value));
      const tone = typeof value === 'string' && tones.get(value.toLowerCase().replace(/^#fff$/, '#ffffff'));
      if (glyph) {
        const fix = (fixer) => fixer.replaceText(node, `'${glyph}'`);
        context.report({ node, message: `This glyph is called '${glyph}'.`, fix });
      } else if (tone) {
        context.report({ node, message: `This colour is TONES.${tone}.` });
      } else if (parent.type === 'Property' && parent.key.name === 'fontSize' && typeof value === 'number') {
        const size = textSizes.get(String(value));
        const advice = size ? `<Text variant="${size}">, or TEXT_SIZES.${size}` : 'a variant of Text';
        context.report({ node, message: `Sizes of text have names: take ${advice}.` });
      }
    },
  }),
};

export default { rules: { directions, named, 'wrapped-text': wrappedText } };
