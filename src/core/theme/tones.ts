/**
 * The plain colours, alike in both themes. One that means something, such as "moving" or "paid", gets its own name from
 * these in its area's kit.ts. As text they go through `ink` of `useTones`, which keeps them readable.
 */
export const TONES = {
  red: '#ef4444',
  darkRed: '#dc2626',
  orange: '#f97316',
  amber: '#f59e0b',
  yellow: '#eab308',
  green: '#22c55e',
  darkGreen: '#16a34a',
  deepGreen: '#15803d',
  blue: '#3b82f6',
  violet: '#8b5cf6',
  gray: '#9ca3af',
  white: '#ffffff',
} as const;
