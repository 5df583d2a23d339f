/** The form in which the server wants a phone number: the country's code first, without a plus or zeros. */
export const EXAMPLE_NUMBER = '237600000000';

/** How many addresses a text holds that has them one a line, or between commas or semicolons. */
export const countAddresses = (typed: string) => typed.split(/[,;\r\n]/).filter((piece) => piece.trim()).length;
