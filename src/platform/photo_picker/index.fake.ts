import type { FormFile } from '../form_file/types';
import type { LostPhotos, MediaOptions, PhotoOptions, PickedFile, PickMedia, PickPhoto, TakePhoto } from './types';

/** What the user will choose: nothing leaves the picker, "unreadable" fails. */
export const photoLibrary = {
  choice: undefined as FormFile | 'unreadable' | undefined,
  /** The same for several files, and for the camera. */
  media: [] as PickedFile[],
  /** The phone ends the application while the camera is open. */
  endsApplication: false,
  /** What was asked for last. */
  asked: undefined as MediaOptions | PhotoOptions | undefined,
};

export const pickPhoto: PickPhoto = async () => {
  if (photoLibrary.choice === 'unreadable') throw new Error('The photo cannot be read.');
  return photoLibrary.choice;
};

const give = async (options: MediaOptions | PhotoOptions) => {
  photoLibrary.asked = options;
  return photoLibrary.media;
};
export const pickMedia: PickMedia = give;
export const takePhoto: TakePhoto = (options) => (photoLibrary.endsApplication ? new Promise(() => {}) : give(options));
export const lostPhotos: LostPhotos = async () => photoLibrary.media;
