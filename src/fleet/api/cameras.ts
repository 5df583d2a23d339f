import { ask, askOnce } from '@/core/server/ask';
import { api } from '@/core/server/http';
import { fields, flag, isOne, list, number, record, rows, text, texts } from '@/core/server/read';
import { accepted, answered, inSession } from '@/core/server/replies';

export interface CameraDevInfo {
  isJtt: boolean;
  channelsCount: number;
  /** Bit n-1 set: channel n is fitted. 0: every channel is. */
  mask: number;
  imei: string;
}

export interface StreamReply {
  /** "ONLINE" and "REMOTE": the stream is there; "STARTING": ask again; anything else: offline. */
  status: string;
  server: string;
  flvUrl: string;
  hlsUrl: string;
  imei: string;
}

export type CameraHistoryDays = ReturnType<typeof readHistoryDays>;
const readHistoryDays = fields({
  days: texts,
  /** By channel number: 1 when the channel has recordings. */
  channels: (value) => list(value).map((channel) => number(channel)),
  ftype: (value) => text(value) || 'mp4',
});

export type CameraHistoryEntry = ReturnType<typeof readHistoryEntry>;
const readHistoryEntry = fields({
  /** Start time, hh:mm:ss. */
  t: text,
  /** The file's name on the unit, or "start,end,channel". */
  f: text,
});

const readEventFile = fields({ type: text, url: text, file: text });

export type CameraEvent = ReturnType<typeof readEvent>;
const readEvent = fields({
  event: text,
  dat: text,
  loc: text,
  lat: number,
  long: number,
  spe: number,
  drv: text,
  /** Without a `url`, the `file` lies among the main server's media. */
  files: (value) => rows(list(value)).map(readEventFile),
});

const frm = 'Camera';
const camera = async (task: string, params: Record<string, string | number>) =>
  accepted(await ask({ frm, task, ...params }));

/** What a unit is doesn't change while the application runs. */
const described = new Map<number, CameraDevInfo>();

/** Null when the unit can't be described now; the next call asks again. */
export async function getCameraDevInfo(vindex: number): Promise<CameraDevInfo | null> {
  const known = described.get(vindex);
  if (known) return known;
  const row = await camera('dev_info', { id: vindex }).then(
    (reply) => rows(reply)[0],
    () => undefined,
  );
  if (!row) return null;
  const info = {
    isJtt: isOne(row.is_jtt),
    channelsCount: number(row.channels_count),
    mask: number(row.mask),
    imei: text(row.imei),
  };
  described.set(vindex, info);
  return info;
}

/** Sent once, as is the stop: whoever watches knows whether a second sending is still wanted. */
export async function startCameraStream(vindex: number, channel: number, channels = 4): Promise<StreamReply> {
  return readStream(await askOnce({ frm, task: 'start_streaming', id: vindex, camid: channel, screens: 1, channels }));
}

/** Stops the unit's live video, all channels of it. */
export async function stopCameraStream(vindex: number, channels = 4) {
  await askOnce({ frm, task: 'stop_streaming', id: vindex, camid: 9, screens: 1, channels });
}

function readStream(reply: unknown): StreamReply {
  const fields = record(reply);
  const line = text(fields.message) || text(fields.msg) || text(reply);
  const [status, server = '', flvUrl = '', hlsUrl = ''] = line.split('|');
  return { status: status || 'OFFLINE', server, flvUrl, hlsUrl, imei: text(fields.imei) };
}

export async function getCameraHistoryDays(vindex: number): Promise<CameraHistoryDays | null> {
  const row = rows(await camera('history_days', { id: vindex, timeline: 0 }))[0];
  return row ? readHistoryDays(row) : null;
}

/** The start times of a day's recordings. */
export async function getCameraHistoryList(vindex: number, channel: number, day: string): Promise<string[]> {
  const reply = await camera('history_list', { id: vindex, camid: channel, date: day, min_mode: 1 });
  return list(reply)
    .map((entry) => text(Array.isArray(entry) ? entry[0] : entry))
    .filter(Boolean);
}

export async function getCameraHistoryListFull(vindex: number, channel: number, day: string) {
  const reply = await camera('history_list', { id: vindex, camid: channel, date: day, min_mode: 0 });
  return rows(record(reply).rows).map(readHistoryEntry);
}

/** `files`: names joined by ",", or one "start,end,channel" that spans the chosen recordings. */
export async function playCameraHistory(
  vindex: number,
  files: string,
  channels = 4,
  wanted?: () => boolean,
): Promise<StreamReply> {
  const body = { frm, task: 'play_history', id: vindex, filelist: files, screens: 1, channels };
  return { ...readStream((await api.post('', body, { wanted })).data), imei: '' };
}

export async function stopCameraHistory(vindex: number, wanted?: () => boolean) {
  await api.get('', { params: { frm, task: 'stop_history', id: vindex }, wanted });
}

const statusOf = (reply: unknown) => {
  const fields = record(inSession(reply));
  return { status: text(fields.msg) || text(fields.message) || 'OFFLINE' };
};

export const refreshCameraFileList = async (vindex: number) =>
  statusOf(await ask({ frm, task: 'refresh_filelist', id: vindex }));

/** Asks the unit to send a recording to the server. */
export const uploadCameraFile = async (vindex: number, filename: string) =>
  statusOf(await ask({ frm, task: 'upload_file', filename, id: vindex }));

/** No screen offers it yet. @public */
export async function deleteCameraFile(vindex: number, filename: string) {
  const reply = record(await ask({ frm, task: 'delete_file', filename, id: vindex }));
  return { success: flag(reply.success), storage: flag(reply.storage), db: number(reply.db) };
}

const capture = (task: string) => async (vindex: number, channel: number) => {
  const reply = record(inSession(await askOnce({ frm, task, id: vindex, camid: channel })));
  return text(reply.message) || text(reply.msg);
};

export const capturePhoto = capture('capture');
export const captureShortVideo = capture('short_video');

/** What the driver and road cameras noticed, with its pictures and clips. */
export async function getCameraEvents(
  vehicles: number | number[],
  firstDay: string,
  lastDay: string,
  start = 0,
  limit = 200,
): Promise<{ total: number; rows: CameraEvent[] }> {
  const vs = [vehicles].flat().join(',');
  const reply = record(answered(await camera('data', { vs, date1: firstDay, date2: lastDay, start, limit })));
  return { total: number(reply.total), rows: rows(reply.rows).map(readEvent) };
}
