/**
 * What `import()` becomes. The browser's build names all files that a module needs (see chunks.js), and each of them is
 * there before the module runs. While the application is developed, its server gives one address, and Expo's own way
 * holds.
 */
const expo = require('expo/internal/async-require-module');

async function asyncImport(id, paths, name) {
  const files = paths?.[id] ?? [];
  if (!Array.isArray(files)) return expo(id, paths, name);
  await Promise.all(files.map((file) => globalThis.__loadBundleAsync(file)));
  const content = globalThis.__r(id);
  // Of a table of texts the usual way would make a copy, entry by entry.
  return Array.isArray(content) ? { default: content } : require.importAll(id);
}

module.exports = Object.assign(asyncImport, expo);
