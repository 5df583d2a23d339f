/** Units give no codes, only labels in French or English. */

/** French labels come with and without their accents. */
const plain = (label: string) => label.toLowerCase().replace(/é/g, 'e');

export const hasWord = (label: string, words: readonly string[]) => words.some((word) => plain(label).includes(word));

const CRITICAL = ['collision', 'phone', 'pedestrian', 'pieton', 'fatigue', 'drowsy', 'closed', 'yeux ferme'];
/** In French it is called fatigue, too. */
const YAWNING = ['yawn', 'bâillement', 'baillement'];

/** Where the server doesn't say how grave an event is. */
export const isCritical = (label: string) => hasWord(label, CRITICAL) && !hasWord(label, YAWNING);
