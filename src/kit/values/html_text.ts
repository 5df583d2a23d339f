import { decode } from 'html-entities';

/** The readable text of what a web page wrote. `<` begins a tag only where one can begin: "pressure <5 bar" is text. */
export const htmlToText = (html: string) =>
  decode(
    html
      .replace(/<br\s*\/?>/gi, '\n')
      .replace(/(?:<\/(?:p|div|li|tr|h\d)\s*>\s*)+/gi, '\n')
      .replace(/<[a-z/!][^>]*>/gi, ''),
  )
    .replace(/\u00a0/g, ' ')
    .trim();
