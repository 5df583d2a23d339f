/** Loaded before each command of package.json, and written so that the oldest Node can read it and say what is wrong. */
const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || (major === 20 && minor < 19)) {
  console.error('\nNode ' + process.versions.node + ' is too old: install Node 20.19 or newer.\n');
  process.exit(1);
}
