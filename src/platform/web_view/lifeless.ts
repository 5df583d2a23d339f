/** Puts something before anything of the page that could need it. */
export function intoHead(html: string, added: string) {
  const start = /^\s*(<!doctype[^>]*>)?\s*(<html[^>]*>)?\s*(<head[^>]*>)?/i.exec(html)?.[0] ?? '';
  return start + added + html.slice(start.length);
}

/** Android asks before a link is followed, but not before a form is sent, nor before what a frame names is downloaded. */
const POLICY = "script-src 'none'; frame-src 'none'; object-src 'none'; form-action 'none'";

/**
 * The page without any way out. Of two attributes with one name the first counts: so no link leads anywhere, not even one
 * that names its own frame, and the page doesn't move on by itself.
 */
export function lifelessPage(html: string) {
  const still = html.replace(/<(a|area|meta)(?=[\s/>])/gi, '<$1 href=javascript: http-equiv=none');
  return intoHead(still, `<meta http-equiv="Content-Security-Policy" content="${POLICY}">`);
}
