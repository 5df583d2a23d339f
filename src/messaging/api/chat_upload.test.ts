import { useDemoServer } from '@/core/testing';

import { uploadChatMedia } from './chat_upload';

const server = useDemoServer();
const photo = { uri: 'file:///a', name: 'au port [1].jpg', type: 'image/jpeg', size: 52_428_800 };

test('a file becomes the message that carries it', async () => {
  await server.signIn();
  expect(await uploadChatMedia(photo, '100:8')).toMatch(
    /^\[image:\/chat\/files\/\d+-au_port__1_.jpg:au_port__1_.jpg\]$/,
  );
  expect(server.asked('ChatUpload')).toMatchObject([{ params: { chatSessionId: '100:8', mediaType: 'image' } }]);
});

test.each([
  ['too large', { ...photo, size: 52_428_801 }, undefined, 'File too large (max 50 MB)'],
  ['no JSON', photo, '<html>', 'Upload failed (invalid response)'],
  ['refused', photo, { success: false, message: 'Disk full' }, 'Disk full'],
  ['without an address', photo, { success: true, data: {} }, 'Upload failed (no url)'],
])('%s', async (_, file, reply, message) => {
  if (reply) server.reply('ChatUpload', reply, 500);
  await expect(uploadChatMedia(file, '')).rejects.toThrow(message);
});
