import { useEffect, useEffectEvent, useState } from 'react';

import { integer } from '@/core/server/read';
import { wsManager } from '@/core/socket/socket';
import type { MediaFileEvent } from '@/core/socket/socket_events';

import { isKnownAlarm } from './alarm_codes';
import type { LiveState } from './live_state';

/** An alarm of the tracker. */
export interface Happening {
  key: number;
  code: number;
  date: string;
}

/** A photo or a clip that its camera has sent. */
export interface Media {
  key: number;
  kind: 'photo' | 'video';
  file: string;
  date: string;
}

const MOST_HAPPENINGS = 40;
const MOST_MEDIA = 12;

/** The alarms and the camera's files that come in while the console is open, newest first. */
export function useHappenings(tag: string | undefined, { alm = 0, dt = '' }: LiveState = {}) {
  const [happenings, setHappenings] = useState<readonly Happening[]>([]);
  const [media, setMedia] = useState<readonly Media[]>([]);
  const add = (code: number, date: string) =>
    setHappenings((before) => [{ key: nextKey(before), code, date }, ...before].slice(0, MOST_HAPPENINGS));

  // A record in alarm may name the alarm. Mostly it only counts how many there are, which is no code; and the socket may
  // have told of the same one just before.
  const [lastAlm, setLastAlm] = useState(0);
  if (alm !== lastAlm) {
    setLastAlm(alm);
    if (isKnownAlarm(alm) && happenings[0]?.code !== alm) add(alm, dt);
  }

  // Events name vehicles by their tags. One that names none is taken for this tracker's, since somebody waits for it.
  const isMine = useEffectEvent((event: { tag: string }) => !event.tag || event.tag === tag);
  useEffect(() => {
    const take = (kind: Media['kind']) => (event: MediaFileEvent) => {
      if (!isMine(event)) return;
      const { file, date } = event;
      setMedia((before) => [{ key: nextKey(before), kind, file, date }, ...before].slice(0, MOST_MEDIA));
    };
    const stops = [
      wsManager.onAlarm((alarm) => {
        const code = integer(alarm.alarmType);
        if (code > 0 && isMine(alarm)) add(code, alarm.date);
      }),
      wsManager.onPicture(take('photo')),
      wsManager.onVideo(take('video')),
    ];
    return () => stops.forEach((stop) => stop());
  }, []);

  return { happenings, media };
}

const nextKey = ([newest]: readonly { key: number }[]) => (newest?.key ?? 0) + 1;
