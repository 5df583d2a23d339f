/** Cameras and exports, where Android's libraries and its lack of timers in the background have a say. */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setTimeout as pause } from 'node:timers/promises';

import { sampleOf } from '../samples';
import { startPhone, type Phone } from './phone';

/**
 * Goes to a screen through the navigation itself, with sample parameters made for the phone's own
 * time, so a test doesn't depend on the way through the menus. `modules` replace native ones
 * before the application starts.
 */
async function open(route: string, modules = {}) {
  const phone = await startPhone('fleet', modules);
  await phone.signIn('demo');
  phone.navigation().navigate(route, sampleOf(route, phone.now()).params);
  await phone.pass(5000);
  return phone;
}

const ofType = (phone: Phone, type: string) => phone.views.all().filter((view) => view.type === type);
/**
 * Asks the demo server directly, past the phone's network, so counting streams adds nothing to
 * `phone.exchanges`.
 */
const streams = (phone: Phone) =>
  Object(phone.demo.answer({ method: 'GET', path: '/video/api/streams', params: {} }).body).streams.length;

/** Files and the answers to a guard are made outside the phone's clock. */
async function until(phone: Phone, isDone: () => unknown) {
  // Each round waits 20 ms of real time, in which files and answers can be finished, and moves the
  // phone by only 5 ms. The limit is two real minutes; the phone gets about 30 seconds older in
  // them at the most (6000 rounds of 5 ms), so its own timers hardly run ahead.
  for (const end = Date.now() + 120_000; !isDone(); await phone.pass(5)) {
    // When time is up, the failure shows what was on the screen.
    assert.ok(Date.now() < end, phone.texts().join(' | '));
    await pause(20);
  }
}

test('a turned phone keeps the picture running, and the background stops the unit without any timer', async () => {
  const locks: number[] = [];
  const lockAsync = async (lock: number) => void locks.push(lock);
  const phone = await open('VehicleCamera', { ExpoScreenOrientation: { lockAsync } });
  assert.equal(streams(phone), 4);
  await phone.press('One camera');
  await phone.pass(15_000);
  // The tag tells one web view from the next: had turning the phone built the player anew, the tag
  // would differ although there would still be one player.
  const players = () => ofType(phone, 'RNCWebView').map(({ tag }) => tag);
  const before = players();
  assert.equal(before.length, 1);
  await phone.turnSideways();
  assert.ok(phone.texts().includes('LIVE • CH1'));
  assert.deepEqual(players(), before);

  await phone.goToBackground();
  // Going to the background passes 0 ms on the phone's clock, so a stop that waited for a delay
  // would not have reached the server yet.
  assert.equal(streams(phone), 0);
  await phone.press('Back');
  // The library's numbers for "default" and "portrait, upright".
  assert.deepEqual(locks, [0, 3]);
  assert.deepEqual(phone.takeFaults(), []);
});

test('a stored clip falls back on its playlist, and is saved and shared as a clip', async () => {
  const phone = await open('CameraFiles');
  const { players, gallery, shared } = phone.media;
  const names = phone.views.all().map(({ props }) => String(props.accessibilityLabel));
  await phone.press(names.find((name) => name.startsWith('Play: ')) ?? assert.fail('No clip is listed.'));
  const sources = () => [...players].map(({ source }) => source.uri);
  // A player may have started with the playlist already. Otherwise an error is reported to it, as
  // for a clip that can't be played, and the application has to change the source.
  if (!sources()[0]?.endsWith('.m3u8')) players.forEach((player) => player.emit('statusChange', { status: 'error' }));
  await phone.pass(100);
  // The pattern allows no comma before the playlist's name, and `join` puts one between two
  // sources: this asks for exactly one player as well as for the right source.
  assert.match(sources().join(), /^[^,]*\/master\.m3u8$/);

  // The demonstration sends clips only over a real connection.
  const { answer } = phone.demo;
  // The network looks up `demo.answer` at each request, so the replacement works at once. The
  // former function was taken out beforehand; calling `phone.demo.answer` in here would never end.
  phone.demo.answer = (request) => (request.path.endsWith('.mp4') ? { status: 200, body: 'clip' } : answer(request));
  await phone.press('Share');
  await until(phone, () => shared.length);
  const [{ name, mimeType, bytes } = assert.fail()] = shared;
  assert.deepEqual([mimeType, Buffer.from(bytes).toString()], ['video/mp4', 'clip']);
  // The gallery holds this one file, under the name it was shared by.
  assert.deepEqual([...gallery.keys()], [name]);
  await phone.press('Close');
  // Players leave the set only by `release`, so closing has to release them and not merely hide
  // them.
  assert.equal(players.size, 0);
  assert.deepEqual(phone.takeFaults(), []);
});

test('a gallery that is opened again shows what the phone has kept, and a file can be deleted there', async () => {
  const phone = await open('CameraFiles');
  // A match is a list of one label and `flatMap` unpacks it; a view without such a label adds
  // nothing.
  const files = () =>
    phone.views.all().flatMap(({ props }) => /^Actions: .+/.exec(String(props.accessibilityLabel)) ?? []);
  const before = files();
  await phone.press('Back');
  phone.navigation().navigate('CameraFiles', sampleOf('CameraFiles', phone.now()).params);
  await phone.pass(1500);
  assert.deepEqual(files(), before);
  // Both openings together asked for the list once, so the second one was filled from what the
  // phone had kept.
  assert.equal(phone.exchanges.filter(({ request }) => request.path.includes('/files/list')).length, 1);

  const [deleted = assert.fail('No file is listed.')] = before;
  // The first press opens the file's actions, the second chooses to delete, and the third
  // confirms. A press goes to the topmost control of that name, which keeps the two "Delete"
  // apart.
  for (const name of [deleted, 'Delete', 'Delete']) await phone.press(name);
  await phone.pass(1000);
  assert.ok(!files().includes(deleted));
  assert.deepEqual(phone.takeFaults(), []);
});

test('a report goes to the share sheet as a PDF, and an error page does not', async () => {
  const phone = await open('ReportView');
  const { shared, files } = phone.media;
  await phone.press('PDF');
  await until(phone, () => shared.length);
  // In latin1 each byte becomes one character, so the signature at the start can be read whatever
  // binary data follows.
  assert.match(Buffer.from(shared[0]!.bytes).toString('latin1'), /^%PDF/);

  for (const mode of ['failing', 'nonsense'] as const) {
    phone.demo.faults.mode = mode;
    await phone.press('CSV');
    assert.ok(phone.texts().includes('Server returned an error.'), mode);
    await phone.press('OK');
  }
  // The one file and the one share are those of the PDF: neither failed export may leave a file in
  // the cache or reach the share sheet.
  assert.deepEqual([shared.length, files.size], [1, 1]);
  assert.deepEqual(phone.takeFaults(), []);
});

test('above a black window the signs of the phone turn white before it opens: Android copies them then, and never again', async () => {
  const changes: [string, number][] = [];
  // Notes a style only when it differs from the last one, with the number of windows open at that
  // moment. A change that came after the window would read `['light-content', 1]`.
  const setStyle = (style: string) => style !== changes.at(-1)?.[0] && changes.push([style, windows()]);
  // Styles are set while the phone is still starting, before there are views to count, so this
  // begins as zero and is replaced once `phone` exists.
  let windows = () => 0;
  const phone = await open('CameraFiles', { StatusBarManager: { setStyle } });
  windows = () => ofType(phone, 'RCTModalHostView').length;
  const names = phone.views.all().map(({ props }) => String(props.accessibilityLabel));
  await phone.press(names.find((name) => name.startsWith('Show picture: ')) ?? assert.fail('No picture is listed.'));
  assert.equal(windows(), 1);
  await phone.press('Back');
  assert.deepEqual(changes, [
    ['dark-content', 0],
    ['light-content', 0],
    ['dark-content', 0],
  ]);
});

test('where WebRTC can’t start, a call says so, and the application goes on', async () => {
  // Null makes the registry answer that there is no such module, instead of giving one that does
  // nothing.
  const phone = await open('ChatConversation', { WebRTCModule: null });
  await phone.press('Voice call');
  assert.ok(phone.texts().includes('Call not available'));
  assert.deepEqual(phone.takeFaults(), []);
});

test('without the NFC module a patrol has its other checkpoints, and the application goes on', async () => {
  const phone = await startPhone('guard', { NfcManager: null });
  await phone.signIn('guard');
  const shows = (text: string) => until(phone, () => phone.texts().includes(text));
  await shows('Start a patrol');
  await phone.press('Start a patrol');
  await shows('Tour libre — parties communes');
  await phone.press('Tour libre — parties communes');
  await phone.press('Start');
  // Waiting for this checkpoint first proves that the choices are drawn; otherwise the missing
  // "Read NFC" could just mean that the screen was not ready.
  await shows('Scan QR');
  assert.ok(!phone.texts().includes('Read NFC'));
  assert.deepEqual(phone.takeFaults(), []);
});
