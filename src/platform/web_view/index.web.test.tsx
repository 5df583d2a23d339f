/*
 * Checks the text that `framedPage` builds: what is inserted, where it stands and what remains of
 * the page.
 */
import { framedPage } from './index.web';

it.each([
  ['<!DOCTYPE html><html lang="fr"><head><title>A</title></head></html>', '<!DOCTYPE html><html lang="fr"><head>'],
  ['<p>Only a piece</p>', ''],
])('puts the base address and the bridge before the page in %s', (html, start) => {
  // The quote and the ampersand must come out escaped, or the quote would end the attribute early.
  const page = framedPage(html, 'https://a.test/?x="&y');
  expect(page.startsWith(`${start}<base href="https://a.test/?x=&quot;&amp;y"><script>`)).toBe(true);
  expect(page.endsWith(html.slice(start.length))).toBe(true);
});

it('puts no script into a page that is to stay lifeless, and leaves it no way out', () => {
  // The abbr tag must stay as it is although it begins with "a", and the capital A must still be
  // caught.
  const page = '<html><head></head><abbr><A target="_self" href="/x">x</A><meta http-equiv="refresh">';
  const [head, body] = framedPage(page, '', true, true).split('</head>');
  expect(head).toMatch(/^<html><head><base target="_blank"><meta http-equiv="Content-Security-Policy" [^>]*>$/);
  // The first of two attributes counts.
  expect(body).toMatch(/^<abbr><A href=javascript: [^>]*>x<\/A><meta href=javascript: http-equiv=none [^>]*>$/);
});
