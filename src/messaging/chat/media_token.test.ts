/*
 * Checks that a file's token is read whole or not at all, that a name is altered to fit into it,
 * and that an address is given back only for a configured host, outside the paths "helper" and
 * "ws".
 */
import { config } from '@/config';

import { mediaToken, mediaUrl, parseMedia, previewOf } from './media_token';

test.each([
  ['[image:/a.jpg:b.jpg]', { type: 'image', url: '/a.jpg', name: 'b.jpg', uploading: false }],
  [
    '[audio:https://a.example:80/x:]',
    { type: 'audio', url: 'https://a.example:80/x', name: 'audio', uploading: false },
  ],
  ['[video:uploading:v]', { type: 'video', url: 'uploading', name: 'v', uploading: true }],
  ['[image:/a.jpg:b.jpg] and more', undefined],
  ['[thing:/a:b]', undefined],
])('%s', (message, parsed) => expect(parseMedia(message)).toEqual(parsed));

test('a name keeps its place in the token, and the preview shows it', () => {
  const token = mediaToken('image', '/x/1.jpg', 'photo [1] | au port.jpg');
  // Brackets and bars are replaced before blanks, and the two runs are not merged: "] | " becomes
  // four underscores.
  expect(parseMedia(token)?.name).toBe('photo__1____au_port.jpg');
  expect(previewOf(token)).toBe('📎 photo__1____au_port.jpg');
  // 60 characters are kept, and the ellipsis is the 61st.
  expect(previewOf('x'.repeat(61))).toHaveLength(61);
});

// Escapes are undone until nothing changes: "%252e" needs two rounds to become a dot.
test.each([
  ['/chat/files/a b.jpg', `${config.mainServer}/chat/files/a b.jpg`],
  [`${config.storageServer}/a.jpg`, `${config.storageServer}/a.jpg`],
  ['/Helper?app=Commands&task=stop', ''],
  ['//x/../%48elper;a=1?sys=Logout', ''],
  ['/x/%252e%252e/HELPER', ''],
  ['/x/..;a/Helper?app=Commands', ''],
  ['/Hel\tper?app=Commands', ''],
  [`${config.mainServer}/ws/WebNotifyer`, ''],
  ['https://stranger.example/a.jpg', ''],
  [`${config.mainServer}@stranger.example/a.jpg`, ''],
  ['', ''],
])('%s is loaded from "%s"', (url, address) => expect(mediaUrl(url)).toBe(address));
