import { useEffect, useEffectEvent, useState } from 'react';

import { integer } from '@/core/server/read';
import { wsManager } from '@/core/socket/socket';
import type { MediaFileEvent } from '@/core/socket/socket_events';

import { isAboutTag, isNews, MOST_HAPPENINGS, withNewest, type Happening, type Media } from './happenings';
import type { LiveState } from './live_state';

const MOST_MEDIA = 12;

/** The alarms and the camera's files that come in while the console is open, newest first. */
export function useHappenings(tag: string | undefined, { alm = 0, dt = '' }: LiveState = {}) {
  const [happenings, setHappenings] = useState<readonly Happening[]>([]);
  const [media, setMedia] = useState<readonly Media[]>([]);
  const add = (code: number, date: string) =>
    setHappenings((before) => withNewest(before, { code, date }, MOST_HAPPENINGS));

  const [lastAlm, setLastAlm] = useState(0);
  if (alm !== lastAlm) {
    setLastAlm(alm);
    if (isNews(happenings, alm)) add(alm, dt);
  }

  const isMine = useEffectEvent((event: { tag: string }) => isAboutTag(event, tag));
  useEffect(() => {
    const take =
      (kind: Media['kind']) =>
      ({ file, date, tag }: MediaFileEvent) => {
        if (isMine({ tag })) setMedia((before) => withNewest(before, { kind, file, date }, MOST_MEDIA));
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
