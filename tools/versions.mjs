/** Holds the installed packages against the versions that Expo has tried together; native code that differs fails only on a phone. */
import { readFileSync } from 'node:fs';
import satisfies from 'semver/functions/satisfies.js';

import { root } from './lib.mjs';

/** Each stands for one version, so that the next one is looked at again. */
const EXCEPTIONS = {
  'react-native-maps': ['1.29.11', 'Older ones overwrite a child that is inserted before the end, and drop "flat".'],
  'expo-notifications': ['56.0.25', 'The newest one that could be fetched; the list asks for the next.'],
};

const read = (file) => JSON.parse(readFileSync(`${root}/${file}`, 'utf8'));
const { dependencies, devDependencies } = read('package.json');
const tried = read('node_modules/expo/bundledNativeModules.json');

const complaints = Object.keys({ ...dependencies, ...devDependencies, ...EXCEPTIONS }).flatMap((name) => {
  if (!tried[name]) return [];
  const { version } = read(`node_modules/${name}/package.json`);
  const [excepted, reason] = EXCEPTIONS[name] ?? [];
  if (satisfies(version, tried[name])) {
    if (!excepted) return [];
    return `${name} ${version} is on Expo's list: go back to ${excepted}, or remove its exception. ${reason}`;
  }
  if (version === excepted) return [];
  return `${name} is ${version}, and Expo's list has ${tried[name]}: install that, or name an exception in tools/versions.mjs.`;
});

for (const complaint of complaints) console.error(complaint);
process.exit(complaints.length ? 1 : 0);
