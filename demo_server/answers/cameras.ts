import type { Answers, Context } from '../context';
import { openUnit, openUnits } from '../video/streams';
import { alarmName } from '../world/alarm_table';
import { captureOf, UPLOAD_MS, uploadsOf } from '../world/captures';
import { dateText, dayText, midnight, readDate } from '../world/clock';
import { DAY, dayOf, lastHeard, legsOf, MINUTE, realTime, stateAt } from '../world/days';
import { happenings } from '../world/events';
import type { Vehicle } from '../world/fleet_types';
import { addressOf } from '../world/places';
import { driverName } from '../world/records';

const CLIP = 5 * MINUTE;
const KEPT_DAYS = 6;

function unit({ vehicle, now }: Context): Vehicle | undefined {
  const found = vehicle('id');
  return found?.cameras && lastHeard(found, now) === now ? found : undefined;
}

const OFFLINE = 'OFFLINE|||';
const word = (context: Context) => (unit(context) ? 'ONLINE' : 'OFFLINE');

const addresses = ({ origin }: Context, imei: string, channel: string, kind: string) =>
  `${origin}/video/${kind}/${channel}/${imei}.flv|${origin}/video/${kind}/${channel}/${imei}/index.m3u8`;

function startLive(context: Context) {
  const found = unit(context);
  const { camid = '1' } = context.params;
  if (!found) return { success: true, message: OFFLINE, imei: context.vehicle('id')?.imei ?? '' };
  const { imei } = found;
  const { ready, announced } = Object.assign(openUnit(context.world, found, context.now), { behind: 0 });
  if (context.now < ready) {
    const line = ['STREAM_READY', imei, camid, '', addresses(context, imei, camid, 'live'), 'LIVE'].join('|');
    if (!announced.has(camid)) context.tell(context.account.id, line, ready - context.now);
    announced.add(camid);
    return { success: true, message: 'STARTING|||', imei };
  }
  return { success: true, message: `ONLINE||${addresses(context, imei, camid, 'live')}`, imei };
}

/** The unit sends the recording as it sends live pictures; the chosen files name its time and its channel. */
function playRecording(context: Context) {
  const found = unit(context);
  if (!found) return OFFLINE;
  const { filelist = '' } = context.params;
  const channel = /(?:_0*|,)(\d+)$/.exec(filelist.split('.')[0] ?? '')?.[1] ?? '1';
  const taken = readDate(filelist.slice(0, 19).replace(/^(\d+)_(\d+)_(\d+)_(\d+)_(\d+)_/, '$1-$2-$3 $4:$5:'));
  openUnit(context.world, found, context.now).behind = context.now - (taken || context.now);
  return `ONLINE||${addresses(context, found.imei, channel, 'live')}`;
}

function closeUnit({ world, params }: Context) {
  openUnits(world).delete(Number(params.id));
  return { success: true };
}

/** Units record while they drive, in clips of five minutes. */
function recordings(vehicle: Vehicle, from: number, to: number): number[] {
  const clips: number[] = [];
  for (let day = dayOf(vehicle, from); day <= dayOf(vehicle, to); day++)
    for (const leg of legsOf(vehicle, day)) {
      const end = Math.min(realTime(vehicle, leg.end), to);
      for (let at = Math.max(realTime(vehicle, leg.start), from); at < end; at += CLIP) clips.push(at);
    }
  return clips;
}

function historyList({ vehicle, params, now }: Context) {
  const found = vehicle('id');
  const day = readDate(params.date);
  const full = params.min_mode !== '1';
  if (!found?.cameras || Number.isNaN(day) || now - day > (KEPT_DAYS + 1) * DAY) return full ? { rows: [] } : [];
  const channel = Number(params.camid) || 1;
  const clips = channel > found.cameras ? [] : recordings(found, day, Math.min(day + DAY, now));
  if (!full) return clips.map((at) => [dateText(at).slice(11)]);
  return {
    rows: clips.map((at) => {
      const stamp = dateText(at).replace(/[-: ]/g, '_');
      // Units of the other make name a span of time in place of a file.
      const span = `${dateText(at)},${dateText(at + CLIP)},${channel}`;
      const file = `${stamp}_${String(channel).padStart(2, '0')}.mp4`;
      return { t: dateText(at).slice(11), f: usesSpans(found) ? span : file };
    }),
  };
}

const usesSpans = ({ vindex }: Vehicle) => vindex % 3 === 0;

/** A picture or clip made on request reaches the server a little later, and the socket says so. */
function take(context: Context, extension: 'jpg' | 'mp4') {
  const found = unit(context);
  if (!found) return { success: false, message: 'OFFLINE' };
  const stamp = dateText(context.now).replace(/:/g, '-').replace(' ', '_');
  const file = `${stamp}_${found.vindex}-${context.params.camid || 1}.${extension}`;
  const verb = extension === 'mp4' ? 'VIDEO' : 'PICTURE';
  context.tell(context.account.id, [verb, file, found.tag, dateText(context.now)].join('|'), 4000);
  return { success: true, message: 'ONLINE' };
}

function events(context: Context) {
  const { params, fleet, vehicles, now, session, origin } = context;
  const wanted = new Set((params.vs ?? '').split(',').map(Number));
  const [from, to] = [readDate(params.date1), Math.min(readDate(params.date2) + DAY - 1, now)];
  if (Number.isNaN(from + to)) return { success: false, msg: 'The period cannot be read' };
  const found = vehicles
    .filter((vehicle) => vehicle.cameras && wanted.has(vehicle.vindex))
    .flatMap((vehicle) => happenings(fleet, vehicle, from, to))
    .filter(({ code }) => code >= 700 && code < 800)
    .sort((a, b) => b.at - a.at);
  const start = Number(params.start) || 0;
  const rows = found.slice(start, start + (Number(params.limit) || 200)).map((event) => {
    const { vehicle, at, code } = event;
    const state = stateAt(vehicle, at);
    const names = [1, 2].map((channel) => captureOf(fleet, event, channel, now)).filter(Boolean);
    return {
      event: alarmName(code, session.language),
      dat: dateText(at),
      loc: addressOf(state.spot, state.street),
      lat: state.spot[0],
      long: state.spot[1],
      spe: state.speed,
      drv: driverName(fleet, vehicle),
      files: names.map((file) => ({
        type: file.endsWith('.mp4') ? 'video' : 'image',
        url: file.startsWith('EVENT_') ? '' : `${origin}/static/users/captures/${file}`,
        file,
      })),
    };
  });
  return { total: found.length, rows };
}

export const answers: Answers = {
  'frm/Camera/dev_info': ({ vehicle }) => {
    const found = vehicle('id');
    if (!found?.cameras) return { rows: [] };
    const { cameras, imei } = found;
    return { rows: [{ is_jtt: usesSpans(found) ? 1 : 0, channels_count: cameras, mask: 2 ** cameras - 1, imei }] };
  },
  'frm/Camera/start_streaming': startLive,
  'frm/Camera/stop_streaming': closeUnit,
  'frm/Camera/play_history': playRecording,
  'frm/Camera/stop_history': closeUnit,
  'frm/Camera/history_days': ({ vehicle, now }) => {
    const found = vehicle('id');
    if (!found?.cameras) return { rows: [] };
    const days = Array.from({ length: KEPT_DAYS }, (_, ago) => midnight(midnight(now) + DAY / 2 - ago * DAY))
      .filter((at) => recordings(found, at, Math.min(at + DAY, now)).length > 0)
      .map((at) => dayText(at));
    return { rows: [{ days, channels: [0, ...Array.from({ length: found.cameras }, () => 1)], ftype: 'mp4' }] };
  },
  'frm/Camera/history_list': historyList,
  'frm/Camera/refresh_filelist': (context) => ({ msg: word(context) }),
  'frm/Camera/upload_file': (context) => {
    const { params, fleet, now, account, tell } = context;
    const found = unit(context);
    const { filename = '' } = params;
    if (!found || !filename) return { msg: 'OFFLINE' };
    uploadsOf(fleet).set(filename, now + UPLOAD_MS);
    const verb = filename.endsWith('.mp4') ? 'VIDEO' : 'PICTURE';
    tell(account.id, [verb, filename.replace(/^EVENT_/, ''), found.tag, dateText(now)].join('|'), UPLOAD_MS);
    return { msg: 'ONLINE' };
  },
  'frm/Camera/delete_file': (context) => {
    const there = Boolean(unit(context));
    const db = uploadsOf(context.fleet).delete(context.params.filename ?? '') ? 1 : 0;
    return { success: there && context.manages, storage: there && context.manages, db };
  },
  'frm/Camera/capture': (context) => take(context, 'jpg'),
  'frm/Camera/short_video': (context) => take(context, 'mp4'),
  'frm/Camera/data': events,
};
