import type { MakePdf } from './types';

/** What pages were made into files. */
export const printer = {
  pages: [] as string[],
  failing: false,
  reset: () => void Object.assign(printer, { pages: [], failing: false }),
};

export const makePdf: MakePdf = async (html) => {
  if (printer.failing) throw new Error('The page cannot be printed.');
  printer.pages.push(html);
  return `file:///cache/Print/${printer.pages.length}.pdf`;
};
