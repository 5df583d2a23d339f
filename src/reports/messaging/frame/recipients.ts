/** A text for `t`: the server wants the country's code first, without a plus or zeros. Bare, it would pass for an entry. */
export const EXAMPLE_NUMBER = 'e.g. 237600000000';

/** How many addresses a text holds that has them one a line, or between commas or semicolons. */
export const countAddresses = (typed: string) => typed.split(/[,;\r\n]/).filter((piece) => piece.trim()).length;
