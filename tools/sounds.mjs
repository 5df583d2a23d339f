/** Makes the driving assistant's warning tones, src/assets/sounds: run it after a change of the melodies below. */
import { mkdirSync, writeFileSync } from 'node:fs';
import path from 'node:path';

import { root } from './lib.mjs';

const RATE = 16_000;
/** Pitch in hertz (0 for a pause) and length in milliseconds. The more urgent, the higher, longer and rougher. */
const MELODIES = {
  info: [[880, 140]],
  warning: [
    [740, 150],
    [0, 60],
    [740, 150],
  ],
  danger: [
    [988, 160],
    [0, 40],
    [784, 160],
    [0, 40],
    [988, 200],
  ],
  critical: [
    [1319, 130],
    [988, 130],
    [1319, 130],
    [988, 130],
    [1319, 130],
    [988, 200],
  ],
  speed: [
    [1047, 110],
    [0, 50],
    [1047, 110],
    [0, 50],
    [1319, 220],
  ],
};

function samplesOf([pitch, milliseconds]) {
  const length = Math.round((RATE * milliseconds) / 1000);
  return Array.from({ length }, (_, index) => {
    // Without a soft beginning and end each tone would click.
    const edge = Math.min(1, index / 80, (length - index) / 240);
    const angle = (2 * Math.PI * pitch * index) / RATE;
    // The third overtone carries a tone through a car's noise.
    return pitch ? edge * (0.72 * Math.sin(angle) + 0.2 * Math.sin(3 * angle)) : 0;
  });
}

/** A plain WAV file: one channel of 16 bits. */
function wave(samples) {
  const file = Buffer.alloc(44 + samples.length * 2);
  file.write('RIFF', 0);
  file.writeUInt32LE(file.length - 8, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(samples.length * 2, 40);
  samples.forEach((sample, index) => file.writeInt16LE(Math.round(sample * 32_000), 44 + index * 2));
  return file;
}

const folder = path.join(root, 'src/assets/sounds');
mkdirSync(folder, { recursive: true });
for (const [name, melody] of Object.entries(MELODIES)) {
  writeFileSync(path.join(folder, `beep_${name}.wav`), wave(melody.flatMap(samplesOf)));
}
