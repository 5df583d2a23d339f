/*
 * Runs the updater against a demonstration site and fakes of the phone, from the reading of the
 * manifest to the file handed to the installer. Before each test the site offers version 2 to an
 * installed version 1 and serves a proper package. A test then changes the offer, the served file
 * or the state of the phone, calls check and install in that order, and looks at the updater's
 * state, the installer, the kept files and the stored count of attempts.
 */
import { config } from '@/config';
import { useDemoServer } from '@/core/testing';
import { appState } from '@/platform/app_state/index.fake';
import { files } from '@/platform/files/index.fake';
import { installer } from '@/platform/installer/index.fake';
import { storage } from '@/platform/storage/index.fake';

import { androidPackage } from '../../../demo_server/web/package_file';
import { siteFiles } from '../../../demo_server/web/site';
import { Updater } from './updater';

const server = useDemoServer();
const RECORD = 'torvane_update_attempts';
const PACKAGE = 'com.torvane.fleet';
const ADDRESS = `${config.updateSite}/beta/${PACKAGE}.apk`;

let updater: Updater;
let seen: string[];

// The list takes a status only when it differs from the one before, so the many progress reports
// of a download count as one "downloading".
beforeEach(() => {
  installer.reset();
  files.reset();
  appState.reset();
  files.served.set(ADDRESS, androidPackage(PACKAGE));
  offer(2);
  updater = new Updater();
  seen = [];
  updater.state.subscribe(() => {
    const { status } = updater.state.get();
    if (seen.at(-1) !== status) seen.push(status);
  });
});
afterEach(() => jest.restoreAllMocks());

/** The manifest of the demonstration, which offers this version. */
function offer(versionCode: number, entry?: object) {
  // The variable is set only while the manifest is built and removed right after, so that it
  // doesn't reach code that runs later.
  process.env.DEMO_UPDATE = String(versionCode);
  const path = '/beta/manifest.json';
  const { apps } = siteFiles({ method: 'GET', path, params: {} }, config.updateSite)?.body as { apps: object };
  delete process.env.DEMO_UPDATE;
  // The given fields lie over those of the demonstration, so a test names just what it wants
  // different, such as the url.
  const own = { ...(apps as Record<string, object>)[PACKAGE], ...entry };
  server.reply((request) => request.path === path, { apps: { ...apps, [PACKAGE]: own } });
}

const record = (versionCode: number, attempts: number, fromVersionCode: number) =>
  JSON.stringify({ versionCode, attempts, fromVersionCode });

// Columns: offered version, stored record, expected status, record afterwards. An offer of 1
// equals what is installed, so the record is wiped. Two vain attempts at version 2 silence version
// 2 but not version 3, and a check by itself counts nothing.
test.each([
  ['nothing newer', 1, record(2, 2, 1), 'up_to_date', null],
  ['a newer version', 2, null, 'available', null],
  ['a second try', 2, record(2, 1, 1), 'available', record(2, 1, 1)],
  ['a package that twice changed nothing', 2, record(2, 2, 1), 'up_to_date', record(2, 2, 1)],
  ['the next version after such a package', 3, record(2, 2, 1), 'available', record(2, 2, 1)],
])('%s', async (_, versionCode, stored, status, kept) => {
  offer(versionCode);
  if (stored) await storage.set(RECORD, stored);
  await updater.check(true);
  expect(updater.state.get().status).toBe(status);
  expect(!!updater.state.get().update).toBe(status === 'available');
  expect(await storage.get(RECORD)).toBe(kept);
});

test('installs what was offered; who declines is offered it again', async () => {
  await updater.check(true);
  await updater.install();
  // The last "available" comes from an installer that returned while the application still runs,
  // as it does when the user declines.
  expect(seen).toEqual(['checking', 'available', 'downloading', 'installing', 'available']);
  expect(installer.installed).toEqual([`file:///cache/downloads/torvane-${PACKAGE}-1.0.2.apk`]);
  expect(updater.state.get().progress.percent).toBe(100);
  expect(await storage.get(RECORD)).toBe(record(2, 1, 1));

  // With nothing left to serve, the second installation can succeed only with the file kept from
  // the first.
  files.served.clear();
  await updater.install();
  expect(installer.installed).toHaveLength(2);
});

test.each<[string, () => void]>([
  [
    'a download that breaks off',
    () =>
      jest.spyOn(files, 'download').mockImplementation(async (_url, _name, onProgress) => {
        // Without a total from the server, the share is worked out from the size in the manifest.
        onProgress?.({ downloaded: 131_072, total: undefined });
        throw new Error('The connection was lost.');
      }),
  ],
  ['half a package', () => files.served.set(ADDRESS, androidPackage(PACKAGE, 5000).subarray(0, 2500))],
  ['a page in place of a package', () => files.served.set(ADDRESS, Buffer.from('<html>Please sign in</html>'))],
  ['a package of another application', () => files.served.set(ADDRESS, androidPackage('com.torvane.fleet2'))],
  [
    'a package from an open connection',
    () => {
      // The package served here is a proper one, so the address alone can be the reason for the
      // refusal.
      offer(2, { url: 'http://packages.example/app.apk' });
      files.served.set('http://packages.example/app.apk', androidPackage(PACKAGE));
    },
  ],
])('%s never reaches the installer and leaves nothing behind', async (_, prepare) => {
  prepare();
  await updater.check(true);
  await updater.install();
  // As the prompt is, the reason is in French.
  const error = expect.stringMatching(/^(Échec|Le fichier|L'adresse) /);
  // An empty object matches any offer: it must outlast the failure, or there would be nothing to
  // retry.
  expect(updater.state.get()).toMatchObject({ status: 'error', error, update: {} });
  expect(installer.installed).toEqual([]);
  expect(files.kept.size).toBe(0);
});

test('a version name cannot lead out of the folder of downloads', async () => {
  offer(2, { versionName: '../../2.0 é' });
  await updater.check(true);
  await updater.install();
  // Slashes, the blank and the accented letter each become "_", while dots stay; without slashes
  // the dots lead nowhere.
  expect(installer.installed).toEqual([`file:///cache/downloads/torvane-${PACKAGE}-.._.._2.0__.apk`]);
});

test('without leave to install, the setting opens and nothing is counted', async () => {
  installer.allowed = false;
  await updater.check(true);
  await updater.install();
  // Leave is asked for before the attempt is counted, hence the empty record below.
  expect(installer.settingsOpened).toBe(1);
  expect(updater.state.get().status).toBe('available');
  expect(await storage.get(RECORD)).toBeNull();
});

test('who left during the download is asked on return', async () => {
  await updater.check(true);
  appState.change('background');
  const installing = updater.install();
  // Gives the download time to finish, so that the empty list shows an installer held back by the
  // background and not by a slow download.
  await new Promise((done) => setTimeout(done, 50));
  expect(installer.installed).toEqual([]);
  appState.change('active');
  await installing;
  expect(installer.installed).toHaveLength(1);
});

test('a site that fails is no reason to disturb anybody', async () => {
  server.reply(({ path }) => path === '/beta/manifest.json', 'Not found', 404);
  await updater.check(true);
  // Unlike a failed installation, a failed check leaves no offer in the state.
  expect(updater.state.get()).toMatchObject({ status: 'error', error: 'Manifest HTTP 404', update: undefined });
});
