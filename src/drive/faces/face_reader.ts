import { list, number, text, type Row } from '@/core/server/read';
import { createStore } from '@/core/state/store';

import { cosineSimilarity, ENROLL_SAMPLES, SIMILARITY_THRESHOLD, type Embedding } from './face_store';

export type FaceReading = { type: 'embedding'; data: Embedding } | { type: 'no_face' } | { type: 'error'; msg: string };

type Send = (command: { action: 'extract'; id: number }) => void;

const TIMEOUT_MS = 5000;

/** Asks the page that sees for the face before the camera, and gives each answer to who asked for it. */
export class FaceReader {
  readonly status = createStore<'init' | 'ready' | 'error'>('init');
  private lastId = 0;
  private readonly waiting = new Map<number, (reading: FaceReading) => void>();

  extract(send: Send): Promise<FaceReading> {
    if (this.status.get() !== 'ready') return Promise.resolve({ type: 'error', msg: 'not_ready' });
    const id = ++this.lastId;
    return new Promise((answer) => {
      const timer = setTimeout(() => this.end(id, { type: 'error', msg: 'timeout' }), TIMEOUT_MS);
      this.waiting.set(id, (reading) => {
        clearTimeout(timer);
        answer(reading);
      });
      send({ action: 'extract', id });
    });
  }

  /** Takes a message of the page. */
  take(message: Row) {
    const id = number(message.id, undefined);
    const { type } = message;
    if (type === 'ready') this.status.set('ready');
    else if (type === 'error' && id === undefined) this.status.set('error');
    else if (id === undefined) return;
    else if (type === 'error') this.end(id, { type, msg: text(message.msg) });
    else if (type === 'no_face') this.end(id, { type });
    else if (type === 'embedding') this.end(id, { type, data: list(message.data).map((value) => number(value, NaN)) });
  }

  /** The page is gone, and with it what it was asked for. */
  close() {
    this.status.set('init');
    for (const id of [...this.waiting.keys()]) this.end(id, { type: 'error', msg: 'not_ready' });
  }

  private end(id: number, reading: FaceReading) {
    // A late answer may show somebody else by now: it belongs to nobody.
    const answer = this.waiting.get(id);
    this.waiting.delete(id);
    answer?.(reading);
  }
}

export const IDENTIFY_EVERY_MS = 2000;
const ATTEMPTS = 3;
const PAUSE_MS = 500;

/**
 * The faces that enrol a driver, all of one person: whoever takes his place before the camera is not the driver. Undefined
 * as soon as one of them can't be had. Says how many of them there are.
 */
export async function readFaces(
  extract: () => Promise<FaceReading>,
  onProgress: (done: number, total: number) => void,
): Promise<Embedding[] | undefined> {
  const faces: Embedding[] = [];
  while (faces.length < ENROLL_SAMPLES) {
    onProgress(faces.length, ENROLL_SAMPLES);
    const face = await readFace(extract, faces);
    if (!face) return undefined;
    faces.push(face);
    await pause();
  }
  return faces;
}

async function readFace(extract: () => Promise<FaceReading>, before: readonly Embedding[]) {
  const isLike = (face: Embedding) => before.every((other) => cosineSimilarity(face, other) >= SIMILARITY_THRESHOLD);
  for (let attempt = 0; attempt < ATTEMPTS; attempt++) {
    const reading = await extract();
    if (reading.type === 'embedding' && isLike(reading.data)) return reading.data;
    await pause();
  }
  return undefined;
}

const pause = () => new Promise<void>((done) => setTimeout(done, PAUSE_MS));
