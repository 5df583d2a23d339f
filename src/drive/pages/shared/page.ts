/**
 * What the pages that film have in common. Each page is src/drive/pages/NAME/NAME.html with its script NAME.ts beside
 * it; tools/embedded.mjs makes them before every build, together with the libraries and models that they read from the
 * folders beside them (`loadLibrary('human/human.js')`). The application draws a page with `CameraPage`.
 *
 * Import this before anything else of a page: on a phone it makes `fetch` read files, and libraries keep the `fetch` that
 * they find when they load. `npm start` serves a page by itself as well, at /embedded/NAME.html.
 */
declare global {
  interface Window {
    ReactNativeWebView?: { postMessage(message: string): void };
    /** How the application speaks to a page: one command as JSON. */
    handleCommand?(text: string): void;
  }
}

export const video = document.querySelector('video') as HTMLVideoElement;

export const element = (id: string) => document.getElementById(id) as HTMLElement;

/** Tells the application something. In a browser that is the window around the page's frame. */
export function post(message: object) {
  const text = JSON.stringify(message);
  if (window.ReactNativeWebView) window.ReactNativeWebView.postMessage(text);
  else if (parent !== window) parent.postMessage({ page: text }, location.origin);
}

/** Its first line: some libraries put a trace below. */
export const textOf = (error: unknown) =>
  (error instanceof Error ? error.message || error.name : String(error)).replace(/\n[^]*/, '');

export type Command = Record<string, unknown>;

/** Takes the application's commands, called or posted. What is not a JSON record is no command. */
export function onCommand(take: (command: Command) => void) {
  const read = (text: unknown) => {
    let command: unknown;
    try {
      command = JSON.parse(String(text));
    } catch {
      return;
    }
    if (typeof command === 'object' && command !== null) take(command as Command);
  };
  const listen = (event: Event) => {
    if (event instanceof MessageEvent) read(event.data);
  };
  window.handleCommand = read;
  window.addEventListener('message', listen);
  document.addEventListener('message', listen);
}

/** In the driver's words, by what the browser calls it. The application translates them. */
const CAMERA_FAILURES: Readonly<Record<string, { error: string } | undefined>> = {
  NotAllowedError: { error: 'The camera permission was refused.' },
  NotFoundError: { error: 'There is no camera.' },
  NotReadableError: { error: 'The camera is busy. Most phones run only one at a time.' },
};

const NOT_OFFERED = { error: 'This page is offered no camera.' };

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));

/**
 * Shows a camera in the page's video; fails when there is none. The phone takes it away from an application in the
 * background: it is opened again when the user comes back, and `onReopened` gets the new stream.
 */
export async function openCamera(facing: 'user' | 'environment', onReopened?: (stream: MediaStream) => void) {
  if (!navigator.mediaDevices) throw new Error(NOT_OFFERED.error);
  const wanted = { facingMode: facing, width: 320, height: 240, frameRate: { ideal: 10, max: 15 } };
  const stream = await navigator.mediaDevices.getUserMedia({ audio: false, video: wanted }).catch((error: Error) => {
    throw new Error(CAMERA_FAILURES[error.name]?.error ?? textOf(error));
  });
  const [track] = stream.getVideoTracks();
  track?.addEventListener('ended', () => void reopen(facing, onReopened), { once: true });
  video.muted = true;
  video.srcObject = stream;
  // Playing begins once the picture's size is known.
  await video.play();
  return stream;
}

async function reopen(facing: 'user' | 'environment', onReopened?: (stream: MediaStream) => void) {
  // Another application takes the camera a moment before it covers this one.
  await pause(2000);
  if (document.hidden) {
    await new Promise((done) => document.addEventListener('visibilitychange', done, { once: true }));
    await pause(1000);
    const stream = await openCamera(facing, onReopened).catch(() => undefined);
    if (stream) return onReopened?.(stream);
  }
  // Most phones run one camera at a time: another of our pages has opened the other one.
  post({ type: 'lost' });
}

/** False from when the phone has taken the camera away until it is there again. */
export const isFilming = () => video.srcObject instanceof MediaStream && video.srcObject.active;

/** Calls at once and then every second with the date and time. */
export function everySecond(show: (dateAndTime: string) => void) {
  const tell = () => {
    const now = new Date();
    show(`${now.toLocaleDateString('fr-FR')} ${now.toLocaleTimeString('fr-FR')}`);
  };
  tell();
  setInterval(tell, 1000);
}

/** Runs one of the scripts that ship beside the pages; fails when it can't be read. */
export function loadLibrary(address: string) {
  return new Promise<void>((done, fail) => {
    const script = document.createElement('script');
    script.onload = () => done();
    script.onerror = () => fail(new Error(`${address} could not be loaded.`));
    script.src = address;
    document.head.append(script);
  });
}

/** Android's web view refuses to fetch files, though it reads them when asked in the old way. */
function readFile(address: string) {
  return new Promise<Response>((done, fail) => {
    const request = new XMLHttpRequest();
    request.open('GET', address);
    request.responseType = 'arraybuffer';
    request.onload = () => {
      const type = address.endsWith('.wasm') ? 'application/wasm' : 'application/octet-stream';
      done(new Response(request.response as ArrayBuffer, { headers: { 'Content-Type': type } }));
    };
    request.onerror = () => fail(new TypeError(`${address} could not be read.`));
    request.send();
  });
}

if (location.protocol === 'file:') {
  const { fetch } = window;
  window.fetch = (input, settings) => {
    const { href, protocol } = new URL(input instanceof Request ? input.url : input, location.href);
    return protocol === 'file:' ? readFile(href) : fetch(input, settings);
  };
}
