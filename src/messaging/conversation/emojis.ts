/*
 * Holds the emoji that the picker offers, in categories with an icon and a label. The lists are
 * written as lines of text and split once, when the module loads. The test beside them fixes the
 * count of each category and the total of 455, so adding or removing an emoji means changing the
 * numbers there as well.
 */
import type { TextKey } from '@/core/i18n';

/**
 * The picker uses icon as the key of a tab and of its grid, so two categories may not share one.
 */
export interface EmojiCategory {
  /** On its tab. */
  icon: string;
  /** For those who do not see the tab. */
  label: TextKey;
  emojis: readonly string[];
}

/**
 * The lines 'a b' and 'c' become 'a b c' and then three entries. Splitting at spaces keeps an
 * emoji together with its variation selector, but a double space or one at a line's end would make
 * an empty entry.
 */
const rows = (...lines: string[]) => lines.join(' ').split(' ');

/** In the order in which they are offered; none stands in it twice. */
export const EMOJI_CATEGORIES: readonly [EmojiCategory, ...EmojiCategory[]] = [
  {
    icon: '😀',
    label: 'Smileys',
    emojis: rows(
      '😀 😃 😄 😁 😆 😅 😂 🤣',
      '😊 😇 🙂 🙃 😉 😌 😍 🥰 😘 😗 😚 🤗 🤩 🥳 😎',
      '😋 😛 😝 😜 🤪',
      '🤔 🤨 🧐 🤓 😏 😐 😑 😶 🙄 😬 🤥 🤭 🤫 🤐 😒 😕',
      '🙁 😟 😞 😔 😣 😖 😫 😩 🥺 😢 😭 😥',
      '😤 😠 😡 🤬',
      '😳 😮 😯 😲 😦 😨 😰 😱 🤯 😓',
      '😴 😪 🤤',
      '😵 🥵 🥶 🤢 🤮 🤧 😷 🤒 🤕',
    ),
  },
  {
    icon: '👍',
    label: 'Gestures',
    emojis: rows(
      '👍 👎 👌 ✌️ 🤞 🤟 🤘 🤙 👈 👉 👆 👇 ☝️',
      '✋ 🤚 🖐️ 🖖 👋 🙋 🤝 👏 🙌 👐 🤲 🙏 ✍️ 💅 🤳 💪 ✊ 🤛 🤜 👊',
    ),
  },
  {
    icon: '❤️',
    label: 'Hearts',
    emojis: rows(
      '❤️ 🧡 💛 💚 💙 💜 🖤 🤍 🤎 💔 ❣️ ♥️ 💕 💞 💓 💗 💖 💘 💝 💟',
      '💯 💢 💥 💫 💦 💨 🔥 ✨ 🌟 ⭐ 🎉 🎊 🎁',
    ),
  },
  {
    icon: '🐶',
    label: 'Animals',
    emojis: rows(
      '🐶 🐱 🐭 🐹 🐰 🦊 🐻 🐼 🐨 🐯 🦁 🐮 🐷 🐸 🐵 🐺 🐗 🐴 🦄',
      '🐔 🐧 🐦 🐤 🦆 🦅 🦉 🐝 🐛 🦋 🐌 🐞 🐜 🐢 🐍',
      '🐙 🦑 🦐 🦀 🐡 🐠 🐟 🐬 🐳 🐋 🦈 🐊 🐘 🐎 🐄 🐐 🐑 🐕 🐈',
    ),
  },
  {
    icon: '🍔',
    label: 'Food',
    emojis: rows(
      '🍏 🍎 🍐 🍊 🍋 🍌 🍉 🍇 🍓 🍈 🍒 🍑 🥭 🍍 🥥 🥝',
      '🍅 🍆 🥑 🥦 🥒 🌶️ 🌽 🥕 🥔 🍠 🥐 🍞 🥖 🧀 🥚 🍳 🥞 🥓',
      '🥩 🍗 🍖 🌭 🍔 🍟 🍕 🌮 🥗 🥘 🍝 🍜 🍲 🍛 🍚',
      '🍦 🍰 🎂 🍫 🍿 🍩 🍪 🥛 ☕ 🍵 🥤 🍺 🍻 🥂 🍷 🥃',
    ),
  },
  {
    icon: '⚽',
    label: 'Activities',
    emojis: rows(
      '⚽ 🏀 🏈 ⚾ 🥎 🎾 🏐 🏉 🎱 🏓 🏸 🏒 🏏 🥅 ⛳ 🏹 🎣 🥊 🥋 ⛸️ 🎿',
      '🏂 🏄 🏊 🚣 🧗 🚴 🚵 🏇 🤸 🏋️ 🏌️ 🎯 🎳 🎮 🎲 🧩 ♟️',
      '🎤 🎧 🎷 🎸 🎹 🎻 🥁 🎼',
    ),
  },
  {
    icon: '🚗',
    label: 'Travel',
    emojis: rows(
      '🚗 🚕 🚙 🚌 🚎 🏎️ 🚓 🚑 🚒 🚐 🚚 🚛 🚜 🏍️ 🛵 🚲 ⛽ 🚦 🚧',
      '✈️ 🚁 ⛵ 🚤 🛳️ ⛴️ 🚢 🏠 🏢 🏥 🏫 🏭 🗼 🗽 ⛲',
      '🏝️ 🏖️ 🏔️ 🌋 ⛺ 🌅 🌉 🌍 🌎 🌏 🗺️',
    ),
  },
  {
    icon: '💡',
    label: 'Objects¦things',
    emojis: rows(
      '⌚ 📱 💻 ⌨️ 🖥️ 🖨️ 🖱️ 📷 📹 📺 📻 🎙️ 📞 ☎️ ⏰ ⏱️ 🕰️ ⌛ 🔋 🔌 💡 🔦 🕯️',
      '📚 📖 📰 📝 ✏️ 🖊️ 📎 ✂️ 📌 📅 📁 📦 🔧 🔨 🔩 🧰 ⚙️ 🛠️',
      '💰 💳 💵 🔬 🔭 🧪 💊 💉 🔑 🚪 🧴',
    ),
  },
  {
    icon: '✅',
    label: 'Symbols',
    emojis: rows(
      '✅ ✔️ ☑️ ❌ ❎ ✖️ ❓ ❔ ❗ ❕ ‼️ ⁉️ ➕ ➖ ➗ 🔝 🔙 🔚 🔛 🔜',
      '⚠️ 🚫 ⛔ ♻️ ☢️ ☣️ 🔴 🟠 🟡 🟢 🔵 🟣 ⚪ ⚫ 🔺 🔻',
      '◼️ ◻️ ▪️ ▫️ ◾ ◽ ⬛ ⬜ 🔳 🔲',
    ),
  },
];
