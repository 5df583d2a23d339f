/**
 * The application takes what scores 0.6. The model is shy: what it is as sure of scores 0.4. Scores are stretched to fit, and
 * those that end below 0.4 are left out.
 */
const MODEL_SURE = 0.4;
export const SURE = 0.6;
export const MODEL_LEAST = (0.4 * MODEL_SURE) / SURE;

export function stretched(score: number) {
  const fitted =
    score < MODEL_SURE ? (score * SURE) / MODEL_SURE : SURE + ((score - MODEL_SURE) * (1 - SURE)) / (1 - MODEL_SURE);
  return Math.round(fitted * 100) / 100;
}
