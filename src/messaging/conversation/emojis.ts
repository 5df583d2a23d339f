export interface EmojiCategory {
  icon: string;
  label: string;
  emojis: readonly string[];
}

const list = (text: string) => text.trim().split(/\s+/);

/** In the order in which they are offered; none stands in two of them. */
export const EMOJI_CATEGORIES: readonly [EmojiCategory, ...EmojiCategory[]] = [
  { icon: '😀', label: 'Smileys', emojis: list('😀 😃 😄') },
  { icon: '👍', label: 'Gestures', emojis: list('👍 👎 👌') },
];
