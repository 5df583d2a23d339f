/** What the bar holds once `sent` has arrived: what was typed on meanwhile is the next text. */
export const withoutSent = (shown: string, sent: string) =>
  shown.startsWith(sent) ? shown.slice(sent.length).trimStart() : shown;
