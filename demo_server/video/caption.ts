import { BitReader, BitWriter } from './bits';
import { FILM, unitType } from './film';
import { writeText } from './letters';

/**
 * The film's top rows are a slice of their own, which depends on nothing else in the picture. Here it is written anew,
 * with a text as plain pixels; blocks that did not change since the picture before take a bit or two.
 */
const ACROSS = FILM.width / 16;
const BLOCKS = ACROSS * FILM.captionRows;
/** The number of a block of plain pixels among the kinds of blocks; a predicted picture counts five more before it. */
const PLAIN_BLOCK = 25;
const GREY = new Uint8Array(128).fill(128);

const written = new Map<string, Uint8Array[]>();

function blocksOf(text: string): Uint8Array[] {
  let blocks = written.get(text);
  if (!blocks) {
    const pixels = writeText(text, FILM.width, FILM.captionRows * 16);
    blocks = Array.from({ length: BLOCKS }, (_, index) => {
      const start = Math.floor(index / ACROSS) * 16 * FILM.width + (index % ACROSS) * 16;
      const block = new Uint8Array(256);
      for (let y = 0; y < 16; y++)
        block.set(pixels.subarray(start + y * FILM.width, start + y * FILM.width + 16), y * 16);
      return block;
    });
    if (written.size > 200) written.clear();
    written.set(text, blocks);
  }
  return blocks;
}

/** The top slice of a picture with a text in it; `before` is the text of the picture before. */
export function captionSlice(slice: Buffer, text: string, before: string): Buffer {
  const key = unitType(slice) === 5;
  const writer = new BitWriter();
  const reader = new BitReader(slice);
  for (let left = headerSize(slice); left > 0; left--) writer.bit(reader.bit());
  const old = key ? undefined : blocksOf(before);
  let skipped = 0;
  blocksOf(text).forEach((block, index) => {
    if (old && Buffer.compare(old[index]!, block) === 0) return skipped++;
    if (!key) writer.number(skipped);
    skipped = 0;
    writer.number(key ? PLAIN_BLOCK : PLAIN_BLOCK + 5);
    writer.raw(block);
    writer.raw(GREY);
  });
  if (skipped) writer.number(skipped);
  return writer.unit();
}

/** Bits before the first block, as this film's encoder writes them. */
function headerSize(slice: Buffer): number {
  const key = unitType(slice) === 5;
  const reader = new BitReader(slice);
  reader.bits(8);
  for (let i = 0; i < 3; i++) reader.number();
  reader.bits(4);
  if (key) {
    reader.number();
    reader.bits(2);
  } else {
    if (reader.bit()) reader.number();
    reader.bits(2);
  }
  reader.number();
  if (reader.number() !== 1) {
    reader.number();
    reader.number();
  }
  return reader.at;
}
