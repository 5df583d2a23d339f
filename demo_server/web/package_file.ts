import { zipSync } from 'fflate';

/**
 * An Android package that holds nothing but its name: enough for the application to hand it over, and for the phone to
 * refuse it.
 */
export const androidPackage = (name: string, size = 0) =>
  Buffer.from(
    zipSync({
      'AndroidManifest.xml': binaryManifest(name),
      'assets/padding': [new Uint8Array(size), { level: 0 }],
    }),
  );

function binaryManifest(name: string) {
  const pool = textPool(['manifest', 'package', name]);
  // Where an element or attribute has no name space, and an attribute no second text, all bits are set.
  const none = 0xffffffff;
  const element = chunk(0x0102, 16, [
    ...[...int(1), ...int(none), ...int(none), ...int(0)],
    ...[...short(20), ...short(20), ...short(1), ...short(0), ...short(0), ...short(0)],
    ...[...int(none), ...int(1), ...int(2), ...short(8), 0, 3, ...int(2)],
  ]);
  return Uint8Array.from(chunk(0x0003, 8, [...pool, ...element]));
}

function textPool(texts: readonly string[]) {
  const head = 28;
  const written = texts.map((text) => [
    ...short(text.length),
    ...[...text, '\0'].flatMap((c) => short(c.charCodeAt(0))),
  ]);
  const starts = written.map((_, place) => written.slice(0, place).flat().length);
  const body = written.flat();
  while (body.length % 4) body.push(0);
  const fields = [texts.length, 0, 0, head + texts.length * 4, 0, ...starts];
  return chunk(0x0001, head, [...fields.flatMap(int), ...body]);
}

const chunk = (type: number, head: number, content: readonly number[]) => [
  ...[...short(type), ...short(head), ...int(8 + content.length)],
  ...content,
];
const short = (value: number) => [value & 255, (value >> 8) & 255];
const int = (value: number) => [...short(value), ...short(value >>> 16)];
