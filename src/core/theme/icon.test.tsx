import { render } from '@testing-library/react-native';
import { readFileSync } from 'node:fs';
import { parse } from 'opentype.js';

import { glyphMap } from './glyph_map';
import { Icon } from './icon';

type Props = Parameters<typeof Icon>[0];

function drawn(props: Props) {
  const tree = render(<Icon {...props} />).toJSON();
  return tree && !Array.isArray(tree) ? tree.children?.join('') : undefined;
}

it.each<[string, Props, number]>([
  ['a code point before a name', { glyph: 59425, name: 'search' }, 59425],
  ['a code point that came as text', { glyph: '59425' }, 59425],
  ['a name', { name: 'Play' }, 59068],
  ['a name with the prefix of other systems', { name: 'icon-search' }, 59109],
  ['a name when the code point is 0', { glyph: 0, name: 'search1' }, 59109],
])('draws %s', (_, props, codePoint) => {
  expect(drawn(props)).toBe(String.fromCodePoint(codePoint));
});

it.each<[string, object]>([
  ['an unknown name', { name: 'play' }],
  ['a name that every object has', { name: 'constructor' }],
  ['nothing asked for', { glyph: 0, name: '' }],
  ['a number beyond all characters', { glyph: 0x110000 }],
  ['a broken number', { glyph: 12.5 }],
  ['a text from the server that is no number', { glyph: 'fuel' }],
])('draws nothing for %s', (_, props) => {
  expect(drawn(props)).toBeUndefined();
});

it('has a picture in the font for every name', () => {
  const bytes = readFileSync('src/assets/fonts/icomoon.ttf');
  const font = parse(bytes.buffer.slice(bytes.byteOffset, bytes.byteOffset + bytes.length));
  const missing = Object.values(glyphMap).filter(
    (codePoint) => !font.charToGlyphIndex(String.fromCodePoint(codePoint)),
  );
  expect(missing).toEqual([]);
});
