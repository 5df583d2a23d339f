/**
 * What `import()` becomes. The browser's build names all files that a module needs (see chunks.js), and each of them is
 * there before the module runs; everywhere else Expo's own way holds.
 */
const expo = require('expo/internal/async-require-module');

function asyncImport(id, paths, name) {
  const files = paths?.[id];
  if (!Array.isArray(files)) return expo(id, paths, name);
  return Promise.all(files.map((file) => globalThis.__loadBundleAsync(file))).then(() => require.importAll(id));
}

module.exports = Object.assign(asyncImport, expo);
