import { printToFileAsync } from 'expo-print';

import type { MakePdf } from './types';

const A4 = { width: 595, height: 842 };

export const makePdf: MakePdf = async (html) => (await printToFileAsync({ html, ...A4 })).uri;
