/** As many random bytes, from the device's cryptographic source where it has one. */
export type RandomBytes = (count: number) => Uint8Array;
