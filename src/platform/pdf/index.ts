import { printToFileAsync } from 'expo-print';

import type { MakePdf } from './types';

const A4 = { width: 595, height: 842 };

/** Nothing in the library holds on to the page that it prints: Android may clear it away, and then no answer comes. */
const PATIENCE = 30_000;

export const makePdf: MakePdf = async (html) => {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(new Error('Export failed')), PATIENCE);
  });
  const { uri } = await Promise.race([printToFileAsync({ html, ...A4 }), late]).finally(() => clearTimeout(timer));
  return uri;
};
