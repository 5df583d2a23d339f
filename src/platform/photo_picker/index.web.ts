import { element } from '../browser/page_dialog';
import type { LostPhotos, PhotoOptions, PickedFile, PickMedia, PickPhoto, TakePhoto } from './types';

export const pickPhoto: PickPhoto = async () => {
  const [photo] = await choose('image/jpeg, image/png');
  return photo && readFile(photo);
};

export const pickMedia: PickMedia = async ({ limit, videos, ...photos }) => {
  const files = await choose(videos ? 'image/*, video/*' : 'image/*', { several: limit > 1 });
  return Promise.all(files.slice(0, limit).map((file) => readMedia(file, photos)));
};

/** A phone's browser opens its camera, a computer's the folders. */
export const takePhoto: TakePhoto = async (photos) => {
  const files = await choose('image/*', { camera: true });
  return Promise.all(files.map((file) => readMedia(file, photos)));
};

/** A page that has been closed gets no file. */
export const lostPhotos: LostPhotos = async () => [];

function choose(accept: string, { several = false, camera = false } = {}) {
  return new Promise<File[]>((answer) => {
    // Outside the page it could be cleared away while the browser's window is still open.
    const input = element('input', 'display: none');
    input.type = 'file';
    input.accept = accept;
    input.multiple = several;
    if (camera) input.capture = 'environment';
    const end = () => {
      const files = Array.from(input.files ?? []);
      input.remove();
      answer(files);
    };
    input.addEventListener('change', end);
    input.addEventListener('cancel', end);
    document.body.append(input);
    input.click();
  });
}

const readFile = (file: File): PickedFile => ({
  uri: URL.createObjectURL(file),
  name: file.name,
  type: file.type,
  size: file.size,
});

async function readMedia(file: File, { quality, longest = Infinity }: PhotoOptions): Promise<PickedFile> {
  const picture = file.type.startsWith('image/') && (await createImageBitmap(file).catch(() => undefined));
  if (!picture) return readFile(file);
  const scale = longest / Math.max(picture.width, picture.height);
  if (scale >= 1) return readFile(file);
  const canvas = element('canvas', '');
  canvas.width = Math.round(picture.width * scale);
  canvas.height = Math.round(picture.height * scale);
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height);
  const smaller = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/jpeg', quality));
  if (!smaller) return readFile(file);
  return {
    uri: URL.createObjectURL(smaller),
    name: file.name.replace(/\.\w+$/, '') + '.jpg',
    type: 'image/jpeg',
    size: smaller.size,
  };
}
