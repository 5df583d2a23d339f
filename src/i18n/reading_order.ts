/** Letters that are written from right to left, Hebrew, Arabic and Persian ones, without the digits among them. */
const LEFTWARD = '\\u0590-\\u065f\\u066e-\\u06ef\\u06fa-\\u08ff\\ufb1d-\\ufdff\\ufe70-\\ufefc';
const isLeftward = new RegExp(`[${LEFTWARD}]`);

/** What reads from left to right among such letters: a figure with its sign and unit, or a plate. */
const DIGIT = '\\d\\u06f0-\\u06f9';
const WORD = `A-Za-zÀ-ÖØ-öø-ɏ${DIGIT}`;
const FIGURE = new RegExp(`[+−-]?[${WORD}](?:(?:[^${LEFTWARD}()",;×]|,(?=[${DIGIT}]))*[${WORD}%°])?`, 'g');
const needsNoMarks = new RegExp(`^([${DIGIT}.,:٬٫]+|[^${DIGIT}]+)$`);
const SEPARATORS = /( [·•—] )/;

// Marks without a width: what stands between two of them has an order of its own, and none on its surroundings.
const RIGHTWARD_FROM = '\u2066';
const OWN_ORDER_FROM = '\u2068';
const END = '\u2069';
/** A letter without a width or a look, which gives what it begins its direction. */
const BEGINS_RIGHTWARD = '\u200e';

/** Keeps signs, units and counts at their words where a text mixes both directions of writing. */
export function inReadingOrder(text: string) {
  if (!isLeftward.test(text)) return text;
  return text
    .split(SEPARATORS)
    .map((part, position) => {
      if (position % 2) return part;
      const ordered = isLeftward.test(part) ? part.replace(FIGURE, keepTogether) : part;
      if (position) return OWN_ORDER_FROM + ordered + END;
      // The first part gives the whole text its direction, also where it is a figure or a date.
      return isLeftward.test(part) ? ordered : BEGINS_RIGHTWARD + part;
    })
    .join('');
}

function keepTogether(words: string, position: number, text: string) {
  if (needsNoMarks.test(words)) return words;
  // Hebrew joins a preposition to a figure with a hyphen, which is no sign.
  const joined = words.startsWith('-') && isLeftward.test(text.charAt(position - 1)) ? '-' : '';
  return joined + RIGHTWARD_FROM + words.slice(joined.length) + END;
}
