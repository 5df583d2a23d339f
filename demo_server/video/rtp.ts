/** What fits into one packet of any network. */
const LARGEST = 1180;
const PART = 28;

/** The payloads that carry one slice: whole, or cut into numbered parts when it is large. */
export function slicePayloads(slice: Buffer): Buffer[] {
  if (slice.length <= LARGEST) return [slice];
  const head = slice[0]!;
  const parts: Buffer[] = [];
  for (let at = 1; at < slice.length; at += LARGEST) {
    const first = at === 1 ? 0x80 : 0;
    const last = at + LARGEST >= slice.length ? 0x40 : 0;
    const mark = Buffer.from([(head & 0xe0) | PART, first | last | (head & 31)]);
    parts.push(Buffer.concat([mark, slice.subarray(at, at + LARGEST)]));
  }
  return parts;
}

export const PCMU = { rate: 8000, packetMs: 20 } as const;

/** The engine as telephones send sound, which needs no encoder: one byte a sample, 20 ms from `at`. */
export function enginePayload(at: number): Buffer {
  const samples = (PCMU.rate * PCMU.packetMs) / 1000;
  return Buffer.from(
    Array.from({ length: samples }, (_, index) => {
      const t = (at / 1000 + index / PCMU.rate) * 2 * Math.PI;
      const pulse = 0.8 + 0.2 * Math.sin(3 * t);
      return companded(6000 * pulse * (Math.sin(55 * t) + 0.6 * Math.sin(110 * t) + 0.4 * Math.sin(166 * t)));
    }),
  );
}

/** Loud samples in large steps, quiet ones in small steps (µ-law). */
function companded(sample: number): number {
  const size = Math.min(Math.abs(Math.round(sample)), 32_635) + 132;
  const step = 24 - Math.clz32(size);
  return ~((sample < 0 ? 128 : 0) | (step << 4) | ((size >> (step + 3)) & 15)) & 255;
}
