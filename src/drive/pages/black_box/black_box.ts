/** Films the road all the time, keeps the last seconds, and cuts a clip around each incident. */
import { element, everySecond, onCommand, openCamera, post, textOf, type Command } from '../shared/page';
import { PIECE_MS, postedClip, recorderOf } from '../shared/recorder';

const BITS_PER_SECOND = 300_000;
const USUAL_SECONDS = 10;
/** The film's head can lie across the first two pieces. */
const OPENING = 2;

interface Incident {
  id: string;
  parts: Blob[];
  /** Pieces still to come. */
  left: number;
}

interface Film {
  recorder: MediaRecorder;
  opening: Blob[];
  ring: Blob[];
  incidents: Incident[];
}

let film: Film | undefined;
let seconds = USUAL_SECONDS;

function start(stream: MediaStream) {
  const fresh: Film = { recorder: recorderOf(stream, BITS_PER_SECOND), opening: [], ring: [], incidents: [] };
  fresh.recorder.ondataavailable = ({ data }) => {
    if (data.size) take(fresh, data);
  };
  // The phone took the camera away: what there is of an incident is all there will be.
  fresh.recorder.onstop = () => {
    for (const incident of fresh.incidents.splice(0)) finish(fresh, incident);
  };
  fresh.recorder.start(PIECE_MS);
  film = fresh;
  post({ type: 'ready' });
}

function take(from: Film, piece: Blob) {
  if (from.opening.length < OPENING) from.opening.push(piece);
  from.ring = [...from.ring, piece].slice(-seconds);
  for (const incident of from.incidents) {
    incident.parts.push(piece);
    incident.left -= 1;
    if (!incident.left) finish(from, incident);
  }
  from.incidents = from.incidents.filter(({ left }) => left > 0);
}

function finish({ opening }: Film, { id, parts }: Incident) {
  postedClip(opening, parts).then(
    (clip) => post({ type: 'clip', id, ...clip }),
    (error: unknown) => post({ type: 'error', msg: `finalize:${textOf(error)}` }),
  );
}

const secondsOf = (value: unknown) => Number(value) || USUAL_SECONDS;

onCommand(({ action, id, preSec, postSec }: Command) => {
  if (action !== 'trigger') return;
  if (film?.recorder.state !== 'recording') return post({ type: 'error', msg: 'recorder_not_ready' });
  seconds = secondsOf(preSec);
  film.ring = film.ring.slice(-seconds);
  film.incidents.push({ id: String(id), parts: [...film.ring], left: secondsOf(postSec) });
});

async function open() {
  start(await openCamera('environment', start));
  element('dot').hidden = false;
  everySecond((now) => (element('line').textContent = `BLACKBOX ${now}`));
}

open().catch((error: unknown) => post({ type: 'error', msg: textOf(error) }));
