import { framedPage } from './index.web';

it.each([
  ['<!DOCTYPE html><html lang="fr"><head><title>A</title></head></html>', '<!DOCTYPE html><html lang="fr"><head>'],
  ['<p>Only a piece</p>', ''],
])('puts the base address and the bridge before the page in %s', (html, start) => {
  const page = framedPage(html, 'https://a.test/?x="&y');
  expect(page.startsWith(`${start}<base href="https://a.test/?x=&quot;&amp;y"><script>`)).toBe(true);
  expect(page.endsWith(html.slice(start.length))).toBe(true);
});

it('puts no script into a page that is to stay lifeless, and sends its links to a window that it won’t get', () => {
  expect(framedPage('<html><head></head><a href="/x">x</a>', '', true, true)).toBe(
    '<html><head><base target="_blank"></head><a href="/x">x</a>',
  );
});
