let last: string | undefined;

/** Hands a file to the browser's downloads; one that is saved and then shared goes there once. */
export function offerDownload(uri: string, filename: string) {
  if (uri === last) return;
  last = uri;
  Object.assign(document.createElement('a'), { href: uri, download: filename }).click();
}
