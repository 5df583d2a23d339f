/*
 * Hands the bundled fonts to the platform loader; styles refer to the keys, such as `logomoon`, as
 * `fontFamily`.
 */
import centuryGothic from '@/assets/fonts/century_gothic.ttf';
import icomoon from '@/assets/fonts/icomoon.ttf';
import logomoon from '@/assets/fonts/logomoon.ttf';
import { loadFonts } from '@/platform/fonts';

export const loadOwnFonts = () => loadFonts({ icomoon, logomoon, CenturyGothic: centuryGothic });
