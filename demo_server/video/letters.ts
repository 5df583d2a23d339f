/** Capital letters, digits and a few signs, five dots wide and seven high: one number a row. */
const LETTERS: Record<string, string> = {
  A: 'ehhvhhh',
  B: 'uhhuhhu',
  C: 'ehggghe',
  D: 'uhhhhhu',
  E: 'vgguggv',
  F: 'vgguggg',
  G: 'ehgnhhf',
  H: 'hhhvhhh',
  I: 'e44444e',
  J: '72222ic',
  K: 'hikokih',
  L: 'ggggggv',
  M: 'hrllhhh',
  N: 'hhpljhh',
  O: 'ehhhhhe',
  P: 'uhhuggg',
  Q: 'ehhhlid',
  R: 'uhhukih',
  S: 'fgge11u',
  T: 'v444444',
  U: 'hhhhhhe',
  V: 'hhhhha4',
  W: 'hhhllla',
  X: 'hha4ahh',
  Y: 'hhha444',
  Z: 'v1248gv',
  0: 'ehjlphe',
  1: '4c4444e',
  2: 'eh1248v',
  3: 'v2421he',
  4: '26aiv22',
  5: 'vgu11he',
  6: '68guhhe',
  7: 'v124888',
  8: 'ehhehhe',
  9: 'ehhf12c',
  '-': '000v000',
  ':': '0cc0cc0',
  '/': '1122488',
  '.': '00000cc',
};

const DOT = 3;
const STEP = 6 * DOT;

/** White text on the dark band: one brightness a pixel, row by row. */
export function writeText(text: string, width: number, height: number): Uint8Array {
  const pixels = new Uint8Array(width * height).fill(30);
  const top = (height - 7 * DOT) >> 1;
  [...text.toUpperCase()].slice(0, Math.floor((width - 6) / STEP)).forEach((letter, index) => {
    [...(LETTERS[letter] ?? '')].forEach((row, line) => {
      const dots = Number.parseInt(row, 32);
      for (let x = 0; x < 5 * DOT; x++) {
        if (!(dots & (16 >> Math.floor(x / DOT)))) continue;
        for (let y = 0; y < DOT; y++) pixels[(top + line * DOT + y) * width + 6 + index * STEP + x] = 230;
      }
    });
  });
  return pixels;
}
