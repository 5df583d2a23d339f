import type { FormFile } from '../form_file/types';
import type { PickPhoto } from './types';

/** What the user will choose: nothing leaves the picker, "unreadable" fails. */
export const photoLibrary = { choice: undefined as FormFile | 'unreadable' | undefined };

export const pickPhoto: PickPhoto = async () => {
  if (photoLibrary.choice === 'unreadable') throw new Error('The photo cannot be read.');
  return photoLibrary.choice;
};
