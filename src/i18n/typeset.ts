let inOrder = (text: string) => text;

/** For languages that are written from right to left; phones in other ones never load it. */
export const readInOrder = (order: typeof inOrder) => {
  inOrder = order;
};

/** A text as it is drawn: French sets signs off with a blank, at which no line may end. */
export const typeset = (text: string) => inOrder(text.replace(/ (?=[?!:;»])|(?<=«) /g, '\u00a0'));
