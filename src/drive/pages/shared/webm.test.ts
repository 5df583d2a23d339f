import { clipOf, headOf } from './webm';

const hex = (text: string) => Uint8Array.from(Buffer.from(text.replace(/\s/g, ''), 'hex'));
const HEAD = '1a45dfa3 80  18538067 01ffffffffffffff  1549a966 87 2ad7b1830f4240  1654ae6b 80';
/** A block holds its track, its time in the cluster, flags and the picture. */
const block = (time: string, picture: string) => `a3 85 81 ${time} 80 ${picture}`;
const cluster = (time: string, ...blocks: string[]) => `1f43b675 01ffffffffffffff e7 82 ${time} ${blocks.join('')}`;
const FILM = [
  cluster('0000', block('0000', 'a0'), block('0064', 'a1')),
  cluster('03e8', block('0000', 'b0'), block('0064', 'b1')),
  cluster('07d0', block('0000', 'c0'), block('0064', 'c1')),
].join('');

/** The head of a clip that lasts this long. */
const lasting = (milliseconds: number) => {
  const duration = Buffer.alloc(8);
  duration.writeDoubleBE(milliseconds);
  return HEAD.replace('1549a966 87', `1549a966 92 448988 ${duration.toString('hex')}`);
};

test('a clip out of the middle of a film begins at 0 with a whole picture, and knows its length', () => {
  const film = hex(HEAD + FILM);
  const head = headOf(film)!;
  expect(Buffer.from(head)).toEqual(Buffer.from(hex(HEAD)));
  // The stretch begins within the first cluster, and breaks off within the last block.
  const clip = clipOf(head, film.slice(head.length + 25, -1));
  const kept = cluster('0000', block('0000', 'b0'), block('0064', 'b1')) + cluster('03e8', block('0000', 'c0'));
  expect(Buffer.from(clip).toString('hex')).toBe(Buffer.from(hex(lasting(1900) + kept)).toString('hex'));
});

test('a stretch without a whole picture is no clip', () => {
  expect(headOf(hex(HEAD))).toBeUndefined();
  expect(() => clipOf(hex(HEAD), hex(block('0064', 'a1')))).toThrow();
});
