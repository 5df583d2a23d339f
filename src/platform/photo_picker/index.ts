import { launchImageLibraryAsync } from 'expo-image-picker';

import type { PickPhoto } from './types';

/** The system's own picker, which needs no permission. */
export const pickPhoto: PickPhoto = async () => {
  const { assets } = await launchImageLibraryAsync({ mediaTypes: ['images'], quality: 0.7 });
  const photo = assets?.[0];
  if (!photo) return undefined;
  // The library makes a JPEG of whatever is no PNG, and still gives it the name and the type of before.
  const [ending, type] = photo.uri.endsWith('.png') ? ['.png', 'image/png'] : ['.jpg', 'image/jpeg'];
  return { uri: photo.uri, name: (photo.fileName || 'photo').replace(/\.\w+$/, '') + ending, type };
};
