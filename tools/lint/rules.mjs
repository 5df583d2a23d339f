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

const BELOW = {
  platform: [],
  i18n: [],
  core: ['platform', 'i18n'],
  shell: ['core', 'platform', 'i18n'],
};

/** Which part of src/ a file or an import belongs to; undefined for anything outside it. */
function partOf(file, root) {
  const inside = path.relative(root, file).split(path.sep);
  return inside[0] === '..' ? undefined : { part: inside[0].replace(/\.\w+$/, ''), module: inside.slice(1).join('/') };
}

/** Imports point one way: areas use shell, core and platform; shell uses core and platform; core uses platform. */
const directions = {
  meta: { type: 'problem', schema: [{ type: 'object' }] },
  create(context) {
    const { composers = [], open = {} } = context.options[0] ?? {};
    const root = path.join(context.cwd, 'src');
    const from = partOf(context.filename, root);
    if (!from || composers.includes(path.relative(context.cwd, context.filename))) return {};
    const check = (node) => {
      const name = node.source?.value;
      if (typeof name !== 'string' || !/^(@\/|\.)/.test(name)) return;
      const target = name.startsWith('@/')
        ? path.join(root, name.slice(2))
        : path.resolve(path.dirname(context.filename), name);
      const to = partOf(target, root);
      if (!to || to.part === from.part || to.part === 'config' || to.part === 'assets') return;
      if (AREAS.includes(to.part)) {
        if (AREAS.includes(from.part) && (open[to.part] ?? []).includes(to.module)) return;
        const why = AREAS.includes(from.part)
          ? `${to.part} does not offer "${to.module}" to other areas (the list stands in eslint.config.js)`
          : `${from.part} stands below the areas`;
        context.report({ node, message: `Wrong way: ${why}.` });
      } else if (!AREAS.includes(from.part) && !(BELOW[from.part] ?? []).includes(to.part) && from.part !== 'config') {
        context.report({ node, message: `Wrong way: ${from.part} may not use ${to.part}.` });
      }
    };
    return {
      ImportDeclaration: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      ImportExpression: check,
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
