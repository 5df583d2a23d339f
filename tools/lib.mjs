import { spawn, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:net';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = path.resolve(fileURLToPath(import.meta.url), '../..');
const cache = path.join(root, '.cache');

/**
 * Builds that repeat anywhere: the command line of Expo asks nobody for news or versions. Nor does it read settings from
 * a file ".env", of which the rest of this page would know nothing.
 */
export const quiet = { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', EXPO_NO_GIT_STATUS: '1', EXPO_NO_DOTENV: '1' };

/** Ends with one clear line that says what to do. */
export function giveUp(message) {
  console.error(`\n${message}\n`);
  process.exit(1);
}

/** Runs a command and gives {code, output}; with `show` its output also goes to the terminal. */
export function run(command, args, { env = {}, show = false } = {}) {
  return new Promise((done) => {
    const child = spawn(command, args, { cwd: root, env: { ...process.env, ...quiet, ...env } });
    let output = '';
    const take = (stream) => (text) => {
      output += text;
      if (show) stream.write(text);
    };
    child.stdout.on('data', take(process.stdout));
    child.stderr.on('data', take(process.stderr));
    child.on('error', (error) => done({ code: 127, output: `${command}: ${error.message}` }));
    child.on('close', (code) => done({ code: code ?? 1, output }));
  });
}

/** A package's own command, without the second that npx takes to find it. */
export const bin = (name) => path.join(root, 'node_modules', '.bin', name);

export function digest(paths) {
  const hash = createHash('sha1');
  const walk = (file) => {
    const state = statSync(file, { throwIfNoEntry: false });
    if (!state) return;
    if (state.isDirectory()) for (const name of readdirSync(file).sort()) walk(path.join(file, name));
    else if (!/\.test\.tsx?$|\.fake\.tsx?$/.test(file)) hash.update(file.slice(root.length)).update(readFileSync(file));
  };
  for (const name of paths) walk(path.join(root, name));
  return hash.digest('hex');
}

/** Runs `make` unless it succeeded before for the same inputs and `result`, a path, is still there. */
export async function once(name, key, result, make) {
  const stamp = path.join(cache, `${name}.stamp`);
  if (existsSync(path.join(root, result)) && existsSync(stamp) && readFileSync(stamp, 'utf8') === key) return;
  await make();
  mkdirSync(cache, { recursive: true });
  writeFileSync(stamp, key);
}

/** What npm says when the network, or a proxy on the way, does not answer. */
const NO_NETWORK = /ENOTFOUND|ENOTCACHED|ECONN|EAI_AGAIN|TIMEDOUT|TIMEOUT|UNREACH|network/i;

/** Installs the packages when they are missing or older than the lock file. */
export async function install() {
  await once('install', digest(['package-lock.json']), 'node_modules', async () => {
    console.log('Installing packages …');
    // "ci" would empty the folder first, under everything that runs from it.
    const command = existsSync(path.join(root, 'node_modules')) ? 'install' : 'ci';
    const { code, output } = await run('npm', [command, '--include=dev', '--no-audit', '--no-fund']);
    if (code === 0) return;
    giveUp(
      NO_NETWORK.test(output)
        ? 'The packages could not be fetched: connect this machine to the network once, then run the command again.'
        : `The packages could not be installed:\n${output.slice(-3000)}`,
    );
  });
}

/** The demo server's port. One that is taken is said at once, not after the minute that a build takes. */
export async function demoPort() {
  const { PORT } = process.env;
  const port = Number(PORT || 4100);
  if (!Number.isInteger(port) || port < 1 || port > 65_535) giveUp(`PORT is "${PORT}": give it a number such as 4100.`);
  const free = await new Promise((answer) => {
    const server = createServer();
    server.on('error', () => answer(false));
    server.listen(port, () => server.close(() => answer(true)));
  });
  return free ? port : giveUp(`Port ${port} is taken. Stop what uses it, or choose another one: PORT=${port + 1}`);
}

const INPUTS = [
  'src',
  'index.ts',
  'app.config.ts',
  'babel.config.js',
  'metro.config.js',
  'tools/bundling',
  'package-lock.json',
  'public',
];
export const webFolder = path.join(root, 'dist', 'web');

/** The server that the application is built for, undefined for the demonstration. */
export const realServer = process.env.EXPO_PUBLIC_MAIN_SERVER || undefined;

/** Settings that have no value of their own, as the demonstration has them. Everybody can read them here. */
export function demoSettings() {
  if (!realServer) process.env.EXPO_PUBLIC_SECURITY_CODE ??= 'DEMO-ENGINE-CODE';
}

/** Ends after a build that failed. A setting that app.config.ts refuses has a line of its own that says enough. */
export function giveUpBuild(output) {
  const refused = /Error reading Expo config at .*\s+(.+)/.exec(output)?.[1];
  giveUp(refused ?? `The application could not be built:\n${output.slice(-4000)}`);
}

/** Changes with everything that a build is made of. */
export function buildKey() {
  const settings = Object.entries(process.env).filter(([name]) => /^(EXPO_PUBLIC_|APP_FLAVOR$)/.test(name));
  return digest(INPUTS) + JSON.stringify(settings);
}

/** Loaded when it is needed: its compiler may still have to be installed. */
export const makeEmbeddedPages = async () => (await import('./embedded.mjs')).makeEmbeddedPages();

/** Builds the application for the browser when something changed since the last time. */
export async function buildWeb() {
  demoSettings();
  await makeEmbeddedPages();
  await once('web', buildKey(), 'dist/web/index.html', async () => {
    console.log('Building the application for the browser …');
    // Put in place at once: two that build at the same time do not write into each other's pages.
    const fresh = `${webFolder}-${process.pid}`;
    const { code, output } = await run(bin('expo'), ['export', '-p', 'web', '--output-dir', fresh]);
    if (code !== 0) giveUpBuild(output);
    rmSync(webFolder, { recursive: true, force: true });
    renameSync(fresh, webFolder);
  });
}

/** Bundles a flavour's code for Android, as Hermes bytecode unless the options say otherwise. */
export const exportAndroid = (flavor, folder = `dist/android-${flavor}`, options = []) =>
  run(bin('expo'), ['export', '-p', 'android', '--output-dir', folder, ...options], {
    // The folder "public" is for browsers; by itself Expo copies it beside this bundle too.
    env: { APP_FLAVOR: flavor, EXPO_PUBLIC_FOLDER: 'public/none' },
  });

/** The file with the text that the bytecode is made from, built when something changed since the last time. */
export async function androidScript(flavor) {
  demoSettings();
  const folder = `dist/script-${flavor}`;
  const contents = `${folder}/metadata.json`;
  await once(`script-${flavor}`, buildKey(), contents, async () => {
    const { code, output } = await exportAndroid(flavor, folder, ['--no-bytecode', '--no-minify']);
    if (code !== 0) giveUpBuild(output);
  });
  const { fileMetadata } = JSON.parse(readFileSync(path.join(root, contents), 'utf8'));
  return path.join(root, folder, fileMetadata.android.bundle);
}

/** Chromium: a setting, else one on PATH, else the system's own package. */
export async function chromium() {
  if (process.env.CHROMIUM) {
    if (existsSync(process.env.CHROMIUM)) return process.env.CHROMIUM;
    giveUp(`CHROMIUM names ${process.env.CHROMIUM}, where no file is: correct it or unset it.`);
  }
  const find = () => {
    for (const name of ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']) {
      const found = spawnSync('which', [name], { encoding: 'utf8' }).stdout?.trim();
      if (found) return found;
    }
  };
  const found = find();
  if (found) return found;
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium …');
    await run('apt-get', ['update', '-qq']);
    await run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', 'chromium', 'fonts-dejavu-core'], {
      env: { DEBIAN_FRONTEND: 'noninteractive' },
    });
    const installed = find();
    if (installed) return installed;
  }
  return giveUp('Chromium is missing: install it with your system’s packages, or name one in the setting CHROMIUM.');
}
