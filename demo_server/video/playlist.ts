/*
 * Serves a film in pieces of one group of pictures each. The group's number is the segment's name
 * in the playlist, and the same number gives the span of time when that segment is made.
 */
import type { DemoReply } from '../types';
import { pictures, sounds, type Camera } from './camera';
import { GROUP_MS } from './film';
import { tsSegment } from './mpeg_ts';

const headers = { 'Cache-Control': 'no-cache' };

/** An HLS playlist of so many groups of pictures, a segment each; a live one has no end. */
export function playlist(first: number, count: number, ends: boolean): DemoReply {
  const seconds = GROUP_MS / 1000;
  // The empty last entry ends the text with a line break. A first of 7 and a count of 2 name 7.ts
  // and 8.ts.
  const body = [
    '#EXTM3U',
    '#EXT-X-VERSION:3',
    `#EXT-X-TARGETDURATION:${seconds}`,
    `#EXT-X-MEDIA-SEQUENCE:${first}`,
    ...Array.from({ length: count }, (_, index) => `#EXTINF:${seconds.toFixed(3)},\n${first + index}.ts`),
    ...(ends ? ['#EXT-X-ENDLIST'] : []),
    '',
  ].join('\n');
  return { status: 200, type: 'application/vnd.apple.mpegurl', body, headers };
}

export function segment(camera: Camera, group: number): DemoReply {
  const [from, to] = [group * GROUP_MS, (group + 1) * GROUP_MS];
  const body = tsSegment(pictures(camera, from, to), sounds(camera, from, to));
  return { status: 200, type: 'video/mp2t', body, headers };
}
