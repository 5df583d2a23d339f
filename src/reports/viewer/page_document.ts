import { config } from '@/config';
import { codePointOf, type Glyph } from '@/core/theme/icon';

import type { ReportPageBatch } from '../api/reports';
import { REPORT_COLORS } from './colors';

/** All that the document ever says to the application. */
export const LOAD_MORE = 'loadmore';

const PAGE_MARGIN = 16;
const ZOOMING = 'user-scalable=yes, minimum-scale=0.2, maximum-scale=5';
/** How near the end further pages are asked for, in px, and how often at most, in ms. */
const [NEAR_END, ASK_EVERY] = [260, 500];
const ICON_FONTS = ['icomoon', 'logomoon'].map((font) => `${config.webClientSite}/fonts/${font}/${font}.css`);

/**
 * Pages hold names that anybody may have typed, so they only get to show themselves: no script, handler, frame or form
 * of theirs works. 'unsafe-eval' starts nothing by itself; in a browser the application's own scripts enter by it.
 */
const POLICY = [
  "default-src 'none'",
  "script-src 'unsafe-eval'",
  "style-src 'unsafe-inline' http: https:",
  'img-src data: http: https:',
  'font-src data: http: https:',
  "form-action 'none'",
].join('; ');

const STYLE = `
html, body { margin: 0; padding: 0; background: ${REPORT_COLORS.desk}; -webkit-text-size-adjust: none; text-size-adjust: none; }
* { box-sizing: content-box; }
img { max-width: none; }
.vt-pages { display: flex; flex-direction: column; align-items: center; gap: 14px; padding: 8px 0; min-width: min-content; }
table.jrPage { border-collapse: collapse; background: white; box-shadow: 0 1px 6px rgba(0, 0, 0, 0.25); }`;

/**
 * The document around the first pages. It names the main server in a base element, and must not be given it as the web
 * view's address: Android would make it a page of that origin, with the cookies of the application's own requests.
 */
export function pageDocument(first: ReportPageBatch, glyph: Glyph): string {
  const pages = pagesOf(first, glyph);
  const width = statedWidth(pages);
  const viewport = width ? `width=${width + PAGE_MARGIN}` : 'width=device-width, initial-scale=1';
  return `<!DOCTYPE html><html><head><meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="${POLICY}">
<meta name="viewport" content="${viewport}, ${ZOOMING}">
<base href="${config.mainServer}/">
<style>${STYLE}</style>
</head><body><div id="vtPages" class="vt-pages">${pages}</div></body></html>`;
}

/**
 * Fits the pages to the screen and asks for more near their end, also where they are too short to be scrolled. The icon
 * fonts are added only here: named in the head, they would keep the pages blank for as long as their host is silent.
 */
export const START_SCRIPT = `(function () {
  var host = document.getElementById('vtPages');
  var viewport = document.querySelector('meta[name="viewport"]');
  var asked = -Infinity;
  var waiting;

  function askNearEnd() {
    if (waiting || host.getBoundingClientRect().bottom > innerHeight + ${NEAR_END}) return;
    var wait = asked + ${ASK_EVERY} - performance.now();
    if (wait > 0) {
      waiting = setTimeout(function () { waiting = undefined; askNearEnd(); }, wait);
      return;
    }
    asked = performance.now();
    try { window.ReactNativeWebView.postMessage('${LOAD_MORE}'); } catch (ignored) {}
  }

  function fit() {
    try {
      var widest = 0;
      document.querySelectorAll('table.jrPage').forEach(function (page) { widest = Math.max(widest, page.offsetWidth); });
      var width = widest ? widest + ${PAGE_MARGIN} : document.body.scrollWidth;
      var content = 'width=' + width + ', ${ZOOMING}';
      if (width > 0 && viewport.content !== content) viewport.content = content;
    } catch (ignored) {}
    askNearEnd();
  }

  ${JSON.stringify(ICON_FONTS)}.forEach(function (href) {
    document.head.appendChild(Object.assign(document.createElement('link'), { rel: 'stylesheet', href: href }));
  });
  window.__vtFit = fit;
  addEventListener('load', fit);
  addEventListener('scroll', askNearEnd, { passive: true });
  addEventListener('resize', askNearEnd);
  fit();
  setTimeout(fit, 250);
  setTimeout(fit, 800);
})();`;

/** Adds further pages to the document that is shown, which keeps the reader's place and zoom. */
export const insertionScript = (batch: ReportPageBatch, glyph: Glyph) => `(function () {
  var host = document.getElementById('vtPages') || document.body;
  var pages = document.createElement('div');
  pages.innerHTML = ${JSON.stringify(pagesOf(batch, glyph))};
  while (pages.firstChild) host.appendChild(pages.firstChild);
  if (window.__vtFit) window.__vtFit();
})();`;

function pagesOf({ rows }: ReportPageBatch, glyph: Glyph) {
  const sign = String.fromCodePoint(codePointOf(glyph));
  const pages = rows.map(({ content }) => content).join('');
  // Where the report's own glyph belongs the server writes a question mark.
  return withoutWaysOut(pages.replace(/(font-family:\s*icomoon[^>]*>)\s*\?\s*(?=<)/gi, `$1${sign}`));
}

/**
 * No policy keeps a link or a refresh from leading the view elsewhere, so these elements become ones that do nothing
 * ("g" shows its content in a drawing as in a text). They are renamed, not cut out: what is left could form a new tag.
 */
function withoutWaysOut(html: string) {
  return html.replace(/<(\/?)a(?=[\s/>])/gi, '<$1g').replace(/<(meta|base|area|iframe)(?=[\s/>])/gi, '<wbr');
}

function statedWidth(html: string) {
  for (const [tag] of html.matchAll(/<table\b[^>]*>/gi)) {
    const width = /\sclass=["']jrPage["']/.test(tag) && /[^-]width:\s*(\d+(?:\.\d+)?)px/i.exec(tag);
    if (width) return Math.round(Number(width[1]));
  }
  return 0;
}
