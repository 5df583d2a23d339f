/** What the types allow and the phone's engine does not have. The lint refuses it; the walk of the bundle runs without. */
module.exports = {
  /** Names of a browser and of Node. React Native has a `window` and a `navigator`, but with next to nothing in them. */
  foreignGlobals: [
    'document',
    'window',
    'navigator',
    'location',
    'localStorage',
    'sessionStorage',
    'crypto',
    'Buffer',
    'DOMParser',
  ],
  missingGlobals: ['Iterator', 'FinalizationRegistry', 'WebAssembly'],
  missingOfArrays: ['toSorted'],
  missingMembers: {
    Object: ['groupBy'],
    Map: ['groupBy'],
    Array: ['fromAsync'],
    Promise: ['withResolvers'],
    Intl: ['PluralRules', 'RelativeTimeFormat', 'ListFormat', 'DisplayNames', 'Segmenter', 'Locale'],
  },
};
