import { config } from '@/config';
import { encodeText } from '@/core/text/encode';

/** A picture or clip that the server holds. */
export interface Media {
  url: string;
  type: 'video' | 'image';
}

const FOLDER = `${config.mainServer}/static/users/captures/`;
const VIDEOS = ['mp4', 'ts', 'flv'];

/** Units name the files that they have not sent yet by what made them. */
export const isFileLoaded = (name: string) => name !== '' && !/^(CMD_|EVENT_|RFID_)/.test(name);

export const mediaOf = (name: string): Media => ({
  url: addressOf(name),
  type: VIDEOS.includes(name.slice(name.lastIndexOf('.') + 1).toLowerCase()) ? 'video' : 'image',
});

export const thumbnailOf = (name: string) => `${addressOf(name.split('.')[0] ?? '')}.jpg?width=320`;

/** File names come from the units: none may lead out of the folder, or add to the address. */
function addressOf(name: string) {
  const parts = name.split('/').filter((part) => !['', '.', '..'].includes(part));
  return FOLDER + parts.map(encodeText).join('/');
}
