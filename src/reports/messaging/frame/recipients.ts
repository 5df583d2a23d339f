/** A text for `t`: the server wants the country's code first, without a plus or zeros. Bare, it would pass for an entry. */
export const EXAMPLE_NUMBER = 'e.g. 237600000000';

/** The addresses of a text that has them one a line, or between commas or semicolons. */
export const addressesIn = (typed: string) =>
  typed
    .split(/[,;\r\n]/)
    .map((piece) => piece.trim())
    .filter(Boolean);

export const countAddresses = (typed: string) => addressesIn(typed).length;
