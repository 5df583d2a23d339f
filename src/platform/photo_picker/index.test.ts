import type { PickPhoto } from './types';

const mockPicked = jest.fn();
jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: mockPicked }));
const { pickPhoto } = jest.requireActual<{ pickPhoto: PickPhoto }>('./index.ts');

test.each([
  ['a JPEG', 'IMG 1.2.jpeg', 'jpeg', { name: 'IMG 1.2.jpg', type: 'image/jpeg' }],
  ['a format that becomes a JPEG', 'cat.webp', 'webp', { name: 'cat.jpg', type: 'image/jpeg' }],
  ['a PNG', 'cat.png', 'png', { name: 'cat.png', type: 'image/png' }],
])('%s is called what it is', async (_, fileName, ending, photo) => {
  const uri = `file:///cache/1f.${ending}`;
  mockPicked.mockResolvedValue({ canceled: false, assets: [{ uri, fileName, mimeType: `image/${ending}` }] });
  expect(await pickPhoto()).toEqual({ uri, ...photo });
});

test('nothing is chosen', async () => {
  mockPicked.mockResolvedValue({ canceled: true, assets: null });
  expect(await pickPhoto()).toBeUndefined();
});
