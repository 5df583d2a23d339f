/*
 * Answers the camera requests of the application: live and playback streams, recordings, captures,
 * uploads and camera events. What needs the unit itself goes through unit(), which yields the
 * vehicle only while its camera unit answers; lists and stops use the vehicle directly. Streams
 * are shared through the world's registry, where open adds them and stop ends them. The reply to a
 * request comes at once, and what takes time is reported later through tell: a stream that is
 * ready, or a file that has arrived.
 */
import type { Answers, Context } from '../context';
import { addStream, isReceived, stopStreams, streamsOfUnit, type Stream } from '../video/streams';
import { alarmName, SENSOR_CHECK } from '../world/alarm_table';
import { channelsOf, isFitted, unitOf } from '../world/camera_units';
import { cameraEvents, driveOf, UPLOAD_MS, uploadsOf } from '../world/captures';
import { dateText, dayText, readDate } from '../world/clock';
import { lastHeard, stateAt } from '../world/days';
import type { Happening } from '../world/events';
import type { Vehicle } from '../world/fleet_types';
import { addressOf } from '../world/places';
import { askedRecordings, keptDays, RECORDING_MS, recordingName, recordingsOfDay } from '../world/recordings';
import { driverName } from '../world/records';
import { expectFile, filesOfEvent } from '../world/stored_files';

/** How long a sleeping unit takes to open its streams, any unit to find a recording, and to send what it just took. */
const WAKES_MS = 5000;
const SEEKS_MS = 1000;
const SENDS_MS = 4000;
const SHORT_CLIP_MS = 10_000;
/**
 * Four fields separated by bars: state, an empty one, and the FLV and HLS addresses. The other
 * replies keep the same count, so the reader can split by position.
 */
const OFFLINE = 'OFFLINE|||';

/** The vehicle, if its camera unit answers. */
function unit({ vehicle, now }: Context): Vehicle | undefined {
  const found = vehicle('id');
  // lastHeard equal to now means that the vehicle is in contact at this moment; an earlier time
  // means silence.
  return found?.cameras && !unitOf(found).offline && lastHeard(found, now) === now ? found : undefined;
}

/**
 * The bar between the two addresses makes them two fields of the line they are put in.
 */
function addresses({ origin }: Context, { vehicle, channel }: Pick<Stream, 'vehicle' | 'channel'>) {
  const stream = `${origin}/video/live/${channel}/${vehicle.imei}`;
  return `${stream}.flv|${stream}/index.m3u8`;
}

/**
 * The stream is registered before the message is ordered, because the callback given to tell asks
 * isReceived about that same stream at the time it begins.
 */
function open(context: Context, stream: Stream) {
  const { world, account, now, tell } = context;
  const { vehicle, channel, mode, begins } = stream;
  addStream(world, stream);
  const line = ['STREAM_READY', vehicle.imei, channel, '', addresses(context, stream), mode].join('|');
  tell(account.id, line, begins - now, () => isReceived(world, stream, begins));
}

function startLive(context: Context) {
  const { world, params, now } = context;
  const vehicle = unit(context);
  const answer = (message: string) => ({ success: true, message, imei: context.vehicle('id')?.imei ?? '' });
  if (!vehicle) return answer(OFFLINE);
  const { jtt, sleeps } = unitOf(vehicle);
  // A missing, zero or unreadable camera number counts as 1.
  const camid = Number(params.camid) || 1;
  // To a unit of the other kind, 3 means both of its cameras.
  const channels = (!jtt && camid === 3 ? [1, 2] : [camid]).filter((channel) => isFitted(vehicle, channel));
  // None of the cameras asked for is fitted, which is answered like a silent unit.
  if (!channels[0]) return answer(OFFLINE);
  const running = streamsOfUnit(world, vehicle, 'LIVE', now);
  // A second camera joins the start of the first instead of waking the unit again. If a sleeping
  // unit is asked at 100,000 ms, it begins at 105,000; a request for another camera at 102,000
  // also gets 105,000, and one at 110,000 begins at once.
  const begins = Math.max(now, running[0]?.begins ?? now + (sleeps ? WAKES_MS : 0));
  // Cameras already running are left alone, so asking twice opens no second stream. Live streams
  // have no end of their own and last until they are stopped.
  for (const channel of channels)
    if (!running.some((stream) => stream.channel === channel))
      open(context, { vehicle, channel, mode: 'LIVE', begins, ends: Infinity, behind: 0 });
  // While the unit wakes, the reply has no address; it follows in the STREAM_READY line. With two
  // cameras, the reply names only the first, and each newly opened one is announced by its own
  // line.
  return answer(now < begins ? 'STARTING|||' : `ONLINE||${addresses(context, { vehicle, channel: channels[0] })}`);
}

/** A unit plays one list at a time. Asked for what it plays already, it goes on; for what it lacks, it sends nothing. */
function playRecordings(context: Context) {
  const { world, params, now } = context;
  const vehicle = unit(context);
  if (!vehicle) return OFFLINE;
  const { channel, starts } = askedRecordings(vehicle, params.filelist ?? '', now);
  const [first] = starts;
  if (first === undefined) return 'ONLINE|||';
  const [playing] = streamsOfUnit(world, vehicle, 'PLAYBACK', now);
  // begins minus behind gives back the time of the first recording, so a list is recognised by its
  // channel and first start. With first at 400,000 and now at 1,000,000, begins is 1,001,000 and
  // behind 601,000, which leaves 400,000 again.
  if (playing?.channel !== channel || playing.begins - playing.behind !== first) {
    // The old playback has to go before the new one is opened, or the unit would have two.
    stopStreams(world, vehicle, 'PLAYBACK');
    const begins = now + SEEKS_MS;
    // The recordings play back to back, each for RECORDING_MS, however far apart they were made.
    const ends = begins + starts.length * RECORDING_MS;
    open(context, { vehicle, channel, mode: 'PLAYBACK', begins, ends, behind: begins - first });
  }
  return `ONLINE||${addresses(context, { vehicle, channel })}`;
}

/**
 * Takes the vehicle without asking whether its unit answers, so a stream can be ended after
 * contact is lost. Stopping what does not run is a success too.
 */
const stop = (mode: Stream['mode']) => (context: Context) => {
  const vehicle = context.vehicle('id');
  if (vehicle) stopStreams(context.world, vehicle, mode);
  return { success: true };
};

/**
 * Works for a unit out of contact as well. An unknown vehicle or a camera that is not fitted gives
 * an empty list, not an error.
 */
function historyList({ vehicle, params, now }: Context) {
  const found = vehicle('id');
  const channel = Number(params.camid) || 1;
  const rows =
    found && isFitted(found, channel)
      ? recordingsOfDay(found, readDate(params.date), now).map((at) => ({
          t: dateText(at).slice(11),
          f: recordingName(found, at, channel),
        }))
      : [];
  // The short form is a bare array of one-element rows, without the rows wrapper.
  return params.min_mode === '1' ? rows.map(({ t }) => [t]) : { rows };
}

/** The socket says when a file that was asked for has reached the server. */
function announce({ tell, account, now }: Context, vehicle: Vehicle, file: string, wait: number) {
  // The file's extension alone decides the verb, so names must reach this point with their final
  // ending.
  const verb = file.endsWith('.mp4') ? 'VIDEO' : 'PICTURE';
  tell(account.id, [verb, file, vehicle.tag, dateText(now)].join('|'), wait);
}

/**
 * Makes the handler for a picture when lasts is 0 and for a clip otherwise.
 */
const take = (lasts: number) => (context: Context) => {
  const { fleet, params, now } = context;
  const vehicle = unit(context);
  const channel = Number(params.camid) || 1;
  if (!vehicle || !isFitted(vehicle, channel)) return { success: false, message: 'OFFLINE' };
  // expectFile registers the file and returns its name. Arrival and announcement use the same
  // delay, so the message does not come before the file.
  announce(context, vehicle, expectFile(fleet, { vehicle, channel, at: now }, lasts, now + SENDS_MS), SENDS_MS);
  return { success: true, message: 'ONLINE' };
};

/** A recording, or an alarm's capture that is still on the unit. */
function upload(context: Context) {
  const { params, fleet, now } = context;
  const vehicle = unit(context);
  const { filename = '' } = params;
  if (!vehicle || !filename) return { msg: 'OFFLINE' };
  const { channel, starts } = askedRecordings(vehicle, filename, now);
  // A name that askedRecordings recognises is fetched as a recording; only then is the EVENT_
  // prefix tried. A name that is neither orders nothing, yet the reply is still ONLINE.
  if (starts[0]) {
    const file = expectFile(fleet, { vehicle, channel, at: starts[0] }, RECORDING_MS, now + UPLOAD_MS);
    announce(context, vehicle, file, UPLOAD_MS);
  } else if (filename.startsWith('EVENT_')) {
    // Stored under the full name, prefix included, with its time of arrival; delete_file must use
    // the same name. The announcement carries the name without the prefix.
    uploadsOf(fleet).set(filename, now + UPLOAD_MS);
    announce(context, vehicle, filename.replace('EVENT_', ''), UPLOAD_MS);
  }
  return { msg: 'ONLINE' };
}

function events(context: Context) {
  const { params, fleet, vehicles, now } = context;
  const wanted = new Set((params.vs ?? '').split(',').map(Number));
  // The 999 ms take in the whole of the last second, and the limit of now keeps out events still
  // to come.
  const [from, to] = [readDate(params.date1), Math.min(readDate(params.date2, '23:59:59') + 999, now)];
  // One unreadable date makes the sum NaN, so a single test covers both.
  if (Number.isNaN(from + to)) return { success: false, msg: 'The period cannot be read' };
  const found = vehicles
    .filter(({ vindex }) => wanted.has(vindex))
    .flatMap((vehicle) => cameraEvents(fleet, vehicle, from, to))
    .sort((a, b) => b.at - a.at);
  // Paging follows the sort, newest first, and total counts all events found. With start 200 and
  // limit 100, the rows are those at index 200 to 299; without a limit, a page has 200.
  const start = Number(params.start) || 0;
  const page = found.slice(start, start + (Number(params.limit) || 200));
  return { total: found.length, rows: page.map((event) => eventRow(context, event)) };
}

/**
 * Place, speed and driver are worked out for the time of the event, not for now. A sensor check
 * keeps its speed but has its place and driver blanked.
 */
function eventRow({ fleet, now, session, origin }: Context, event: Happening) {
  const { vehicle, at, code } = event;
  const { spot, street, speed } = stateAt(vehicle, at);
  const place = { loc: addressOf(spot, street), lat: spot[0], long: spot[1], drv: driverName(fleet, vehicle, at) };
  return {
    event: alarmName(code, session.language),
    dat: dateText(at),
    spe: speed,
    ...(code === SENSOR_CHECK ? { loc: '', lat: 0, long: 0, drv: '' } : place),
    files: filesOfEvent(fleet, event, now).map(({ name, lasts }) => {
      // Clips named .ts are offered to the application as .mp4, in both the name and the address.
      const file = name.replace(/\.ts$/, '.mp4');
      // The platform leaves the address of some files to the application.
      const url = driveOf(event) % 4 ? `${origin}/static/users/captures/${file}` : '';
      return { type: lasts ? 'video' : 'image', url, file };
    }),
  };
}

export const answers: Answers = {
  'frm/Camera/dev_info': ({ vehicle }) => {
    const found = vehicle('id');
    if (!found?.cameras) return { rows: [] };
    const { jtt, mask } = unitOf(found);
    return { rows: [{ is_jtt: Number(jtt), channels_count: found.cameras, mask, imei: found.imei }] };
  },
  'frm/Camera/start_streaming': startLive,
  'frm/Camera/stop_streaming': stop('LIVE'),
  'frm/Camera/play_history': playRecordings,
  'frm/Camera/stop_history': stop('PLAYBACK'),
  'frm/Camera/history_days': ({ vehicle, now }) => {
    const found = vehicle('id');
    if (!found?.cameras) return { rows: [] };
    // Days on which nothing was recorded are left out of the calendar.
    const days = keptDays(now).filter((day) => recordingsOfDay(found, day, now).length > 0);
    // The leading 0 is a filler before the flags of the channels. A flag is 1 if the camera is
    // fitted and at least one day has recordings; without such a day all are 0.
    const channels = [0, ...channelsOf(found).map((channel) => Number(days.length > 0 && isFitted(found, channel)))];
    return { rows: [{ days: days.map(dayText), channels, ftype: 'mp4' }] };
  },
  'frm/Camera/history_list': historyList,
  'frm/Camera/refresh_filelist': (context) => ({ msg: unit(context) ? 'ONLINE' : 'OFFLINE' }),
  'frm/Camera/upload_file': upload,
  'frm/Camera/delete_file': (context) => {
    const there = Boolean(unit(context));
    // Map.delete tells whether the entry existed, so db is 1 only for a file whose upload had been
    // ordered.
    const db = uploadsOf(context.fleet).delete(context.params.filename ?? '') ? 1 : 0;
    return { success: there && context.manages, storage: there && context.manages, db };
  },
  'frm/Camera/capture': take(0),
  'frm/Camera/short_video': take(SHORT_CLIP_MS),
  'frm/Camera/data': events,
};
