/** Shows the road and, when told to, records it in clips of a minute. */
import { element, everySecond, onCommand, openCamera, post, textOf } from '../shared/page';
import { PIECE_MS, postedClip, recorderOf } from '../shared/recorder';

const BITS_PER_SECOND = 200_000;
const CLIP_MS = 60_000;
const PAUSE_MS = 500;

let stream: MediaStream | undefined;
let isRecording = false;
let recorder: MediaRecorder | undefined;
let next: ReturnType<typeof setTimeout> | undefined;
/** Clips posted since the page was loaded. */
let posted = 0;
/** Clips being recorded or read. */
let underWay = 0;

/** Each clip has a recorder and parts of its own: a quick stop and start does not mix two. */
function startClip(from: MediaStream) {
  const own = recorderOf(from, BITS_PER_SECOND);
  const parts: Blob[] = [];
  own.ondataavailable = ({ data }) => {
    if (data.size) parts.push(data);
  };
  own.onstop = () => {
    clearTimeout(end);
    finish(parts);
    if (isRecording && own === recorder) next = setTimeout(goOn, PAUSE_MS);
  };
  own.start(PIECE_MS);
  underWay += 1;
  recorder = own;
  const end = setTimeout(() => own.stop(), CLIP_MS);
}

/** Without a camera the next clip waits until it is there again. */
function goOn() {
  if (stream?.active && recorder?.state !== 'recording') startClip(stream);
}

async function finish(parts: Blob[]) {
  const clip = await postedClip(parts, parts).catch(() => undefined);
  underWay -= 1;
  // Whoever closes the page waits for the last one.
  const isLast = !underWay && !isRecording;
  if (clip) post({ type: 'clip', num: (posted += 1), isLast, ...clip });
  else if (isLast) post({ type: 'clip', isLast });
}

function setRecording(on: boolean) {
  isRecording = on;
  element('dot').hidden = !on;
}

function startRecording() {
  if (!stream || isRecording) return;
  try {
    startClip(stream);
    setRecording(true);
  } catch (error) {
    post({ type: 'error', msg: `DVR: ${textOf(error)}` });
  }
}

function stopRecording() {
  setRecording(false);
  clearTimeout(next);
  if (recorder?.state === 'recording') recorder.stop();
}

onCommand(({ action, speed }) => {
  if (action === 'startDVR') startRecording();
  else if (action === 'stopDVR') stopRecording();
  else if (action === 'updateSpeed') element('wmSpeed').textContent = `${speed} km/h`;
});

everySecond((now) => (element('now').textContent = now));
openCamera('environment', (again) => {
  stream = again;
  if (isRecording) goOn();
}).then(
  (opened) => {
    stream = opened;
    post({ type: 'ready' });
  },
  (error: unknown) => post({ type: 'error', msg: textOf(error) }),
);
