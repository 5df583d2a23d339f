import { useState } from 'react';

import { RequestFailed } from '@/core/server/http';
import { useLoad, type Loaded } from '@/core/state/load';
import { readDate, today } from '@/core/time/days';
import {
  getCameraHistoryDays,
  getCameraHistoryList,
  getCameraHistoryListFull,
  type CameraHistoryDays,
} from '@/fleet/api/cameras';

import type { CameraChannels } from '../frame/channels';
import type { Recordings } from './recordings';

type Choice = Pick<Recordings, 'channel' | 'day'>;
type DayList = Pick<Recordings, 'files' | 'entries'>;

const NOTHING: DayList = { files: [], entries: [] };
/** The unit answers over its own line, which its owner pays. */
const ASKS_UNIT = { once: true };

/** The days and channels of which a unit holds recordings, and the list of those that are chosen. */
export function useRecordings(vindex: number, { cables, total }: CameraChannels) {
  const held = useLoad<CameraHistoryDays | null>(
    vindex,
    async (shown) => (await getCameraHistoryDays(vindex)) ?? shown ?? null,
    ASKS_UNIT,
  );
  const record = held.data;
  const days = [...new Set(record?.days)].filter(readDate).sort().reverse();
  const recordedChannels = (record?.channels ?? []).flatMap((flag, channel) => (channel && flag === 1 ? channel : []));

  const [openedOn] = useState(today);
  const [chosen, setChosen] = useState<Choice>();
  // Without a count nobody knows which channels are fitted, and the recordings say more than a guess.
  const isFitted = (channel: number) => !total || cables.includes(channel);
  const channel = (chosen ? [chosen.channel] : recordedChannels).find(isFitted) ?? cables[0]!;
  const day = chosen?.day ?? days[0] ?? openedOn;

  const loaded = useLoad(
    [vindex, channel, day],
    async () => {
      const [files, entries] = await Promise.all([
        getCameraHistoryList(vindex, channel, day),
        getCameraHistoryListFull(vindex, channel, day),
      ]);
      return { files, entries };
    },
    ASKS_UNIT,
  );
  const { files, entries } = loaded.data ?? NOTHING;
  const recordings: Recordings = { channel, day, fileType: record?.ftype ?? 'mp4', files, entries };
  const list: Omit<Loaded<readonly string[]>, 'change'> = {
    ...loaded,
    data: loaded.data?.files,
    // Without the unit's days this one may be empty, and others not.
    failed: loaded.failed ?? (held.failed instanceof RequestFailed ? held.failed : undefined),
    reload() {
      held.reloadQuietly();
      loaded.reload();
    },
  };

  return {
    recordings,
    list,
    /** Newest first. */
    days,
    recordedChannels,
    /** From here on the unit's days no longer decide what shows; without an argument, what shows now stays. */
    choose: (choice?: Partial<Choice>) => setChosen({ channel, day, ...choice }),
  };
}
