/** Reads and writes the bits of an H.264 unit, whose numbers are as long as they are large. */
export class BitReader {
  at = 0;
  constructor(private readonly bytes: Buffer) {}

  bit(): number {
    const bit = (this.bytes[this.at >> 3]! >> (7 - (this.at & 7))) & 1;
    this.at++;
    return bit;
  }

  bits(count: number): number {
    let value = 0;
    for (let i = 0; i < count; i++) value = value * 2 + this.bit();
    return value;
  }

  number(): number {
    let zeros = 0;
    while (!this.bit()) zeros++;
    return 2 ** zeros - 1 + this.bits(zeros);
  }
}

export class BitWriter {
  private readonly bytes: number[] = [];
  private waiting = 0;
  private free = 8;

  bit(bit: number) {
    this.free--;
    this.waiting |= bit << this.free;
    if (!this.free) this.flush();
  }

  bits(value: number, count: number) {
    for (let i = count - 1; i >= 0; i--) this.bit((value >> i) & 1);
  }

  number(value: number) {
    const size = 32 - Math.clz32(value + 1);
    this.bits(0, size - 1);
    this.bits(value + 1, size);
  }

  /** Whole bytes, after zeros up to the next one. */
  raw(bytes: Uint8Array) {
    if (this.free < 8) this.flush();
    for (const byte of bytes) this.bytes.push(byte);
  }

  /** The unit with its closing bit. Two zeros are never followed by a small byte: that would look like a new unit. */
  unit(): Buffer {
    this.bit(1);
    if (this.free < 8) this.flush();
    const safe: number[] = [];
    let zeros = 0;
    for (const byte of this.bytes) {
      if (zeros >= 2 && byte <= 3) {
        safe.push(3);
        zeros = 0;
      }
      safe.push(byte);
      zeros = byte ? 0 : zeros + 1;
    }
    return Buffer.from(safe);
  }

  private flush() {
    this.bytes.push(this.waiting);
    this.waiting = 0;
    this.free = 8;
  }
}
