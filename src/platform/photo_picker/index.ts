import { Directory, File, Paths } from 'expo-file-system';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
  type ImagePickerAsset,
} from 'expo-image-picker';

import { files } from '../files';
import { askInTurn } from '../permissions/in_turn';
import type { LostPhotos, PickedFile, PickMedia, PickPhoto, TakePhoto } from './types';

/** The system's own picker, which needs no permission. */
export const pickPhoto: PickPhoto = async () => {
  const { assets } = await launchImageLibraryAsync({ mediaTypes: ['images'], quality: 0.7 });
  return assets?.[0] && readPhoto(assets[0]);
};

export const pickMedia: PickMedia = async ({ quality, longest, limit, videos = false }) => {
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: videos ? ['images', 'videos'] : ['images'],
    quality,
    allowsMultipleSelection: limit > 1,
    selectionLimit: limit,
  });
  return readAll(assets, quality, longest);
};

export const takePhoto: TakePhoto = async ({ quality, longest }) => {
  if (!(await askInTurn(requestCameraPermissionsAsync)).granted) return [];
  const { assets } = await launchCameraAsync({ mediaTypes: ['images'], quality });
  // The camera's file has 36 random signs for a name, which chats would show.
  const unnamed = assets?.map((asset) => ({ ...asset, fileName: null }));
  return readAll(unnamed ?? [], quality, longest);
};

/**
 * The library's own way to such a photo finds none: it notes what it waits for only when a window closes, not when the
 * application is ended. But the camera's file still lies where the library deletes it after use.
 */
export const lostPhotos: LostPhotos = async (since, { quality, longest }) => {
  const folder = new Directory(Paths.cache, 'ImagePicker');
  const photos: ImagePickerAsset[] = [];
  for (const file of folder.exists ? folder.list() : []) {
    // It is empty when the user has left the camera without a photo.
    if (!(file instanceof File) || !file.size || (file.modificationTime ?? 0) < since) continue;
    const image = await ImageManipulator.manipulate(file.uri).renderAsync();
    photos.push({ uri: file.uri, width: image.width, height: image.height });
    image.release();
  }
  return readAll(photos, quality, longest);
};

/** One after the other: a phone has not the memory for several whole photos. */
async function readAll(assets: ImagePickerAsset[] | null, quality: number, longest = Infinity) {
  const picked: PickedFile[] = [];
  for (const asset of assets ?? []) picked.push(await readMedia(asset, quality, longest));
  return picked;
}

async function readMedia(asset: ImagePickerAsset, quality: number, longest: number): Promise<PickedFile> {
  const { uri, fileName, mimeType, fileSize } = asset;
  if (asset.type === 'video') {
    return { uri, name: fileName || 'video.mp4', type: mimeType || 'video/mp4', size: fileSize };
  }
  const photo =
    Math.max(asset.width, asset.height) > longest ? await shrink(asset, quality, longest) : readPhoto(asset);
  // The library tells the size of the one that was chosen, not of its own smaller copy.
  return { ...photo, size: await files.size(photo.uri) };
}

async function shrink({ uri, width, height, fileName }: ImagePickerAsset, quality: number, longest: number) {
  const image = await ImageManipulator.manipulate(uri)
    .resize(width > height ? { width: longest } : { height: longest })
    .renderAsync();
  const smaller = await image.saveAsync({ format: SaveFormat.JPEG, compress: quality });
  image.release();
  return { uri: smaller.uri, name: withEnding(fileName, '.jpg'), type: 'image/jpeg' };
}

/** The library makes a JPEG of whatever is no PNG, and still gives it the name and the type of before. */
function readPhoto({ uri, fileName }: ImagePickerAsset) {
  const [ending, type] = uri.endsWith('.png') ? (['.png', 'image/png'] as const) : (['.jpg', 'image/jpeg'] as const);
  return { uri, name: withEnding(fileName, ending), type };
}

const withEnding = (name: string | null | undefined, ending: string) =>
  (name || 'photo').replace(/\.\w+$/, '') + ending;
