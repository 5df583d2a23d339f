/*
 * Takes in files sent in chats and hands them out again by address. An upload is kept in a map for
 * its world under a new name, and chatFile looks that name up; nothing is written to disk.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { refused, type Answers } from '../context';
import type { DemoFile, DemoReply } from '../types';
import { perWorld } from '../world/kept';
import type { World } from '../world/world';

const FOLDER = '/chat/files/';

/** What was sent in chats, by the name that it got. */
const filesOf = perWorld(() => new Map<string, DemoFile>());

export const answers: Answers = {
  'plug/ChatUpload/upload'({ files, world }) {
    const { file } = files;
    if (!file?.content.length) return refused('The file is empty');
    // The fresh id keeps two files of the same name apart.
    const name = `${world.nextId()}-${file.name}`;
    filesOf(world).set(name, file);
    return { success: true, data: { url: FOLDER + name } };
  },
};

/** Whoever has the address gets the file, as from the platform's storage. */
export function chatFile(world: World, path: string): DemoReply | undefined {
  // Undefined means that the path is not for this function; an unknown file below the folder gets
  // a 404.
  if (!path.startsWith(FOLDER)) return undefined;
  // Undoes URL encoding, so that names with spaces or accents match the stored key.
  const name = decodeURIComponent(path.slice(FOLDER.length));
  if (name === 'bruit-moteur.aac') {
    return { status: 200, type: 'audio/aac', body: readFileSync(join(__dirname, '../video/engine.aac')) };
  }
  const file = filesOf(world).get(name);
  return file ? { status: 200, type: file.type, body: file.content } : { status: 404, body: 'Not found' };
}
