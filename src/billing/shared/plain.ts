import { fold } from '@/core/text/finder';

/** For comparing a text with what a server has made of it: each writes blanks, quotes and accents in its own way. */
export const plain = (text: string) => fold(text).replace(/[\s!-/:-@[-`{-~´‘-‟]/g, '');
