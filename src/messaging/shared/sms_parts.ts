/** The signs that an SMS writes in seven bits, and those that take two places among them. */
const ALPHABET = new Set(
  '@£$¥èéùìòÇ\nØø\rÅåΔ_ΦΓΛΩΠΨΣΘΞÆæßÉ !"#¤%&\'()*+,-./0123456789:;<=>?¡ABCDEFGHIJKLMNOPQRSTUVWXYZÄÖÑÜ§¿abcdefghijklmnopqrstuvwxyzäöñüà',
);
const DOUBLE = new Set('^{}\\[~]|€');

/** How many SMS a message takes. A single other sign, such as "’", makes all of them shorter. */
export function partsOf(message: string) {
  const signs = [...message];
  const isPlain = signs.every((sign) => ALPHABET.has(sign) || DOUBLE.has(sign));
  const [alone, each] = isPlain ? [160, 153] : [70, 67];
  const places = signs.map((sign) => (isPlain && DOUBLE.has(sign) ? 2 : sign.length));
  if (places.reduce((sum, taken) => sum + taken, 0) <= alone) return 1;
  let parts = 1;
  let left = each;
  for (const taken of places) {
    // No sign is divided between two SMS.
    if (taken > left) {
      parts += 1;
      left = each;
    }
    left -= taken;
  }
  return parts;
}
