import type { FormFile } from '../form_file/types';

export interface PickedFile extends FormFile {
  /** Bytes, where it is known. */
  size?: number;
}

export interface PhotoOptions {
  /** Between 0 and 1. */
  quality: number;
  /** Photos whose longer side has more pixels are made smaller. */
  longest?: number;
}

export interface MediaOptions extends PhotoOptions {
  /** How many files may be chosen. */
  limit: number;
  /** Films can be chosen too. */
  videos?: boolean;
}

/**
 * Lets the user choose one photo of those that he has; undefined when he leaves without. Fails where that photo cannot
 * be read.
 */
export type PickPhoto = () => Promise<FormFile | undefined>;
/** The same for several; none when he leaves without, or lets the application see none. */
export type PickMedia = (options: MediaOptions) => Promise<PickedFile[]>;
/** Opens the camera for one photo, which the phone's gallery does not keep; none without one. */
export type TakePhoto = (options: PhotoOptions) => Promise<PickedFile[]>;
/**
 * What the camera has left since that moment, in milliseconds, for an application that the phone had ended meanwhile:
 * `takePhoto` never gave it to anybody.
 */
export type LostPhotos = (since: number, options: PhotoOptions) => Promise<PickedFile[]>;
