/**
 * What `import()` becomes in the browser's build. That names all files that a module needs (see chunks.js), and each of
 * them is there before the module runs.
 */
const expo = require('expo/internal/async-require-module');

/** Of all files, which chunks.js names within it. */
const FOLDER = '/_expo/static/js/web/';

async function asyncImport(id, paths) {
  const files = paths?.[id] ?? [];
  // Resolved, since a file that the browser has kept from an earlier build may name whole addresses.
  const addressOf = (file) => new URL(file, location.origin + FOLDER).pathname;
  await Promise.all(files.map((file) => globalThis.__loadBundleAsync(addressOf(file))));
  const content = globalThis.__r(id);
  // Of a table of texts the usual way would make a copy, entry by entry.
  return Array.isArray(content) ? { default: content } : require.importAll(id);
}

module.exports = Object.assign(asyncImport, expo);
