import type { DemoFile } from '../types';
import { perWorld } from './kept';
import type { World } from './world';

const photosOf = perWorld(() => new Map<string, DemoFile>());

/** Gives the name under which the picture can be had. */
export function keepPhoto(world: World, photo: DemoFile): string {
  const ending = /\.\w+$/.exec(photo.name)?.[0] ?? '.jpg';
  const name = `photo-${world.nextId()}${ending}`;
  photosOf(world).set(name, photo);
  return name;
}

export const photoOf = (world: World, name: string) => photosOf(world).get(name);
