/** A rate of VAT: a ratio to the server, and percent to whoever reads or types it. */
import { numberText, type NumberLimits } from '@/kit';

export const VAT: NumberLimits = { min: 0, max: 100 };

/** 0.07 × 100 is 7.000000000000001 to the machine. */
export const percentText = (ratio: number) => (ratio ? numberText(Number((ratio * 100).toFixed(6))) : '');

export const ratioOf = (percent: number) => Number((percent / 100).toFixed(8));

/** No State takes so little: "0.1925" was typed for 19.25 %. */
export const isDoubtful = (ratio = 0) => ratio > 0 && ratio < 0.01;
export const doubtText = (ratio = 0) => `${percentText(ratio)}% < 1%`;
