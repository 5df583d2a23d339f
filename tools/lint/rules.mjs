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
      if (!shown.trim()) return;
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
      JSXText: (node) => check(node, node.value),
      'JSXExpressionContainer > Literal': (node) => typeof node.value === 'string' && check(node, node.value),
      'JSXExpressionContainer > TemplateLiteral': (node) => check(node, 'text'),
    };
  },
};

export default { rules: { directions, 'wrapped-text': wrappedText } };
