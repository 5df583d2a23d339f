import { files } from '../files/index.fake';
import type { LostPhotos, PickMedia, PickPhoto } from './types';

const mockPicked = jest.fn();
jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: mockPicked }));
class MockFile {
  constructor(
    readonly uri: string,
    readonly size: number,
    readonly modificationTime: number,
  ) {}
}
const mockLeft: MockFile[] = [];
jest.mock('expo-file-system', () => ({
  Paths: {},
  File: MockFile,
  Directory: class {
    exists = true;
    list = () => mockLeft;
  },
}));
const mockImage = { width: 10, height: 10, release() {} };
jest.mock('expo-image-manipulator', () => ({
  ImageManipulator: { manipulate: () => ({ renderAsync: async () => mockImage }) },
}));
const { pickPhoto, pickMedia, lostPhotos } = jest.requireActual<{
  pickPhoto: PickPhoto;
  pickMedia: PickMedia;
  lostPhotos: LostPhotos;
}>('./index.ts');

test.each([
  ['a JPEG', 'IMG 1.2.jpeg', 'jpeg', { name: 'IMG 1.2.jpg', type: 'image/jpeg' }],
  ['a format that becomes a JPEG', 'cat.webp', 'webp', { name: 'cat.jpg', type: 'image/jpeg' }],
  ['a PNG', 'cat.png', 'png', { name: 'cat.png', type: 'image/png' }],
])('%s is called what it is', async (_, fileName, ending, photo) => {
  const uri = `file:///cache/1f.${ending}`;
  mockPicked.mockResolvedValue({ canceled: false, assets: [{ uri, fileName, mimeType: `image/${ending}` }] });
  expect(await pickPhoto()).toEqual({ uri, ...photo });
});

test('a photo has the size of the copy that is sent', async () => {
  files.kept.set('file:///1f.jpg', new Uint8Array(3));
  const chosen = { uri: 'file:///1f.jpg', type: 'image', width: 10, height: 10, fileSize: 9_000_000 };
  mockPicked.mockResolvedValue({ canceled: false, assets: [chosen] });
  expect(await pickMedia({ quality: 0.7, limit: 1 })).toMatchObject([{ size: 3 }]);
});

test('nothing is chosen', async () => {
  mockPicked.mockResolvedValue({ canceled: true, assets: null });
  expect(await pickPhoto()).toBeUndefined();
});

test('of what the camera has left only a photo of that time counts, and no file that stayed empty', async () => {
  files.kept.set('file:///3.jpeg', new Uint8Array(5));
  mockLeft.push(new MockFile('file:///1.jpeg', 5, 50), new MockFile('file:///2.jpeg', 0, 200));
  mockLeft.push(new MockFile('file:///3.jpeg', 5, 200));
  const photo = { uri: 'file:///3.jpeg', name: 'photo.jpg', type: 'image/jpeg', size: 5 };
  expect(await lostPhotos(100, { quality: 0.7 })).toEqual([photo]);
});
