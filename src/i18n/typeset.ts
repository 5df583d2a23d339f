let inOrder = (text: string) => text;

/** For languages that are written from right to left; phones in other ones never load it. */
export const readInOrder = (order: typeof inOrder) => {
  inOrder = order;
};

/** A text as it is drawn: no line begins with a closing sign, which French sets off with a blank. */
export const typeset = (text: string) => inOrder(text.replace(/ (?=[?!:;»])/g, '\u00a0'));
