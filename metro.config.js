const path = require('node:path');

const { getDefaultConfig } = require('expo/metro-config');

const { cutBrowserBuild } = require('./tools/bundling/chunks');

const config = getDefaultConfig(__dirname);
/** The phone's bundle and the development server are left as Expo makes them. */
const exportsForBrowser = process.argv.includes('export') && process.argv.includes('web');

// Settings are written into the code as it is built. What was built with other ones must not be taken from the cache.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify(settings.sort());

// A module is run when something of it is first used, so that start-up pays only for what it shows.
config.transformer.getTransformOptions = async () => ({ transform: { inlineRequires: true } });
// In the browser's build that holds for default imports too: by itself Expo turns those into readings of their module
// that keep up with later assignments, and has to run it at once.
if (exportsForBrowser) process.env.EXPO_UNSTABLE_LIVE_BINDINGS ??= '0';

// The browser's "Animated" brings moving lists along, which nothing here uses, and with them all that lists are made of.
const UNUSED = /^\.\/components\/Animated(Flat|Section)List$/;
config.resolver.resolveRequest = (context, name, platform) =>
  platform === 'web' && UNUSED.test(name) ? { type: 'empty' } : context.resolveRequest(context, name, platform);

if (exportsForBrowser) {
  // The page is UTF-8; letters written as \\u0430 would make the texts of some languages twice as long.
  config.transformer.minifierConfig.output.ascii_only = false;
  config.transformer.asyncRequireModulePath = path.join(__dirname, 'tools/bundling/async_import.js');
  // What a signed-in user sees first.
  cutBrowserBuild(
    ['src/shell/navigator/user_pages.tsx', 'src/shell/home/home_screen.tsx'].map((file) => path.join(__dirname, file)),
  );
}

module.exports = config;
