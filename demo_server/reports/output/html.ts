/*
 * One page of a report result becomes a table with its own style sheet inside. The division into
 * pages, the column widths and the cell texts come from the shared page layout; this code only
 * turns its blocks into markup and its points into pixels. Text from the result is escaped as it
 * enters the markup, and the finished string is then turned into pure ASCII.
 */
import { INK, LOGO_SIZE, QUIET, RULE, TINT, WHITE } from '../drawings/shapes';
import type { Result } from '../runs';
import {
  cellsOf,
  FOOT,
  footOf,
  GAP,
  hasHead,
  HEAD,
  LETTERS,
  LINE,
  MARGIN,
  numberOf,
  sheetsOf,
  subtitleOf,
  type Block,
} from './pages';
import { escaped, FONT, short, svgOf } from './svg';

/** One page, complete in itself: a client strings pages together in any number. */
export function htmlPage(result: Result, page: number, zoom: number): string {
  const sheets = sheetsOf(result);
  // Every measure goes through here, so the whole page grows evenly: at a zoom of 1.5, 30 points
  // become 45px.
  const px = (points: number) => `${short(points * zoom)}px`;
  const inner = sheets.width - 2 * MARGIN;

  // Headings and drawings span the whole width, while titles, rows and totals share one grid. The
  // block's kind is also the class name, which the rules for titles and totals rely on.
  const blockHtml = (block: Block) => {
    if (block.kind === 'drawing')
      return `<div style="margin-bottom:${px(GAP)}">${svgOf(block.drawing, inner, zoom)}</div>`;
    if (block.kind === 'heading') return `<h2>${escaped(block.text)}</h2>`;
    const role = block.kind === 'titles' ? 'columnheader' : 'cell';
    const cells = cellsOf(block, sheets, result).map((text) => `<div role="${role}"><p>${escaped(text)}</p></div>`);
    return `<div role="row" class="${block.kind}">${cells.join('')}</div>`;
  };

  // Only the first page has the sign, since clients put their glyph in place of the "?" on their first pages only.
  const sign = `<span style="font-family: icomoon;font-size:${px(18)};flex:none;width:${px(30)};line-height:${px(30)};text-align:center;border-radius:${px(6)};color:${WHITE};background:${result.color}">?</span>`;
  const logo = `<img alt="" src="servlets/image?image=logo&amp;zoom=${zoom}" style="width:${px(LOGO_SIZE)};height:${px(LOGO_SIZE)}">`;
  const names = `<div style="flex:1"><h1>${escaped(result.title)}</h1>${escaped(subtitleOf(result))}</div>`;
  // Pages count from 0, so a header on a later page has the names only.
  const head = hasHead(result, page) ? `<header>${page ? names : sign + names + logo}</header>` : '';

  // Header and margin add up to HEAD, since borders count within the height, and a row is as high
  // as LINE however long its text; cells cut off after two lines. Changing a height here alone
  // would break the fit to the page. Columns count from 0 but nth-child from 1, hence the added
  // one.
  const rules = {
    '*': 'box-sizing:border-box;margin:0',
    '.sheet': `display:flex;flex-direction:column;height:${px(sheets.height)};padding:${px(MARGIN)};font:${px(LETTERS)}/1.15 ${FONT};color:${INK}`,
    header: `display:flex;align-items:center;gap:${px(8)};height:${px(HEAD - GAP)};margin-bottom:${px(GAP)};border-bottom:${px(1.5)} solid ${result.color};font-size:${px(9)};color:${QUIET}`,
    h1: `font-size:${px(15)};color:${INK}`,
    h2: `height:${px(LINE)};padding-top:${px(7)};font-size:${px(9.5)};overflow:hidden`,
    '[role=row]': `display:grid;grid-template-columns:${sheets.columns.map(({ width }) => px(width)).join(' ')};align-items:center;height:${px(LINE)};border-bottom:1px solid ${RULE}`,
    p: `padding:0 ${px(3)};overflow:hidden;display:-webkit-box;-webkit-box-orient:vertical;-webkit-line-clamp:2`,
    '.titles': `background:${INK};color:${WHITE};font-weight:700`,
    '.total': `background:${TINT};font-weight:700`,
    footer: `display:flex;justify-content:space-between;align-items:end;height:${px(FOOT)};margin-top:auto;color:${QUIET}`,
    ...Object.fromEntries(
      sheets.columns.flatMap(({ right }, index) =>
        right ? [[`[role=row]>:nth-child(${index + 1})`, 'text-align:right']] : [],
      ),
    ),
  };
  // The prefix keeps these rules from touching the rest of the client's document.
  const style = Object.entries(rules).map(([selector, rule]) => `.jrPage ${selector}{${rule}}`);
  // A page number beyond the last gives an empty table instead of an error.
  const body = `<div role="table">${(sheets.pages[page] ?? []).map(blockHtml).join('')}</div>`;
  const foot = `<footer><span>${escaped(footOf(result))}</span><span>${numberOf(page, sheets)}</span></footer>`;
  return withEscapes(
    `<table class="jrPage" role="presentation" cellpadding="0" cellspacing="0" style="width: ${px(sheets.width)};background:${WHITE}">` +
      `<tr><td><style>${style.join('')}</style><div class="sheet">${head}${body}${foot}</div></td></tr></table>`,
  );
}

/** The platform leaves every letter beyond ASCII as an escape in its pages. */
const withEscapes = (html: string) =>
  html.replace(/[^ -~]/g, (letter) => `\\u${letter.charCodeAt(0).toString(16).padStart(4, '0')}`);
