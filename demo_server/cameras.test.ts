/*
 * Tries the cameras from outside, the way the pages use them: requests for live pictures and
 * recordings, the relay's list of streams, notices on the socket, and the files in the storage.
 * `cameras` starts a demonstration, connects a socket and gives short names to these calls. Time
 * stands still until `wait` moves it, so delays can be tested to the millisecond.
 */
import { NOW, start } from './testing';
import { mediaFile } from './video/files';
import { dateText, dayText } from './world/clock';
import { DAY, HOUR, MINUTE } from './world/days';

interface Item {
  type: string;
  path: string;
  name: string;
  event?: { event: string };
  location?: object;
}

const FOLDER = '100/864000000799819';

function cameras(user = 'demo', now = NOW) {
  const { demo, clock, ask, own, reply } = start(user, now);
  const lines: string[] = [];
  const socket = demo.connect(
    (line) => lines.push(line),
    () => {},
  );
  // Signs the socket in with the session's own data; the notices are read from the lines that it
  // receives.
  socket.receive(['ACNT', reply.accid, '', reply.session, reply.token, reply.subid].join('|'));
  const get = (path: string, params = {}) => demo.answer({ method: 'GET', path, params });
  return {
    demo,
    get,
    camera: (task: string, id: number, params = {}) =>
      ask({ ...own, frm: 'Camera', task, id, ...params }) as { message: string; rows: Record<string, never>[] },
    // Both steps are needed: the clock alone sets the time, and `advance` then lets the
    // demonstration act on it.
    wait(time: number) {
      clock.now += time;
      demo.advance();
    },
    channels: () =>
      (get('/video/api/streams').body as { streams: { channel: number }[] }).streams.map((s) => s.channel),
    // The greedy pattern removes all up to the last bar and leaves the last field, LIVE or
    // PLAYBACK.
    notices: () => lines.filter((line) => line.startsWith('STREAM_READY')).map((line) => line.replace(/.*\|/, '')),
    list: (path: string, recursive = 'true') =>
      (get(`/dashcam/api/files/list/${path}`, { recursive }).body as { items?: Item[] }).items ?? [],
    file: (address: string, range?: string) => mediaFile(demo.world, new URL(address, 'http://demo'), range, clock.now),
  };
}

describe('the relay', () => {
  it('carries the channels that were started and are fitted', () => {
    const { camera, channels } = cameras();
    // Camera 2 of this unit answers OFFLINE and camera 3 ONLINE, and so only 3 may show up among
    // the channels.
    const words = [2, 3].map((camid) => camera('start_streaming', 112, { camid }).message.split('|')[0]);
    expect([words, channels()]).toEqual([['OFFLINE', 'ONLINE'], [3]]);
    expect(camera('start_streaming', 128, { camid: 3 }).message).toMatch(/^OFFLINE/);
  });

  it('gets both cameras of a sleeping unit five seconds later, unless it was stopped meanwhile', () => {
    const { camera, channels, wait, notices } = cameras();
    camera('start_streaming', 110, { camid: 3 });
    camera('stop_streaming', 110);
    // The time of the stopped start runs out with nothing to show for it. The second start then
    // needs its own full five seconds: nothing at 4999 ms, both cameras at 5000.
    wait(5000);
    expect(camera('start_streaming', 110, { camid: 3 }).message).toMatch(/^STARTING/);
    wait(4999);
    expect([channels(), notices()]).toEqual([[], []]);
    wait(1);
    expect(channels()).toEqual([1, 2]);
    // Two notices and not four, so the stopped start has sent none.
    expect(notices()).toEqual(['LIVE', 'LIVE']);
  });

  it.each([101, 113])('plays the recordings asked of %i to their end, whatever the live pictures do', (id) => {
    const { camera, channels, wait, notices } = cameras();
    const [one, two] = camera('history_list', id, { camid: 2, date: dayText(NOW - DAY) }).rows.map(({ f }) => `${f}`);
    // The two units name recordings differently. For 101 the two names are joined by a comma; for
    // 113 the list takes the first field of one recording, the second of the other, and then
    // camera 2.
    const filelist = id === 101 ? `${one},${two}` : `${one?.split(',')[0]},${two?.split(',')[1]},2`;
    camera('start_streaming', id, { camid: 1 });
    // Stopping the playback must not cancel the live picture that is still on its way; channel 1
    // below proves it.
    camera('stop_history', id);
    wait(5000);
    camera('play_history', id, { filelist });
    wait(1000);
    expect(channels()).toEqual([1, 2]);
    expect(notices()).toEqual(['LIVE', 'PLAYBACK']);
    camera('stop_streaming', id);
    // Asked for again a second after the first time, the recordings start afresh: they last two
    // full minutes from here, even though the live picture has been stopped.
    camera('play_history', id, { filelist });
    wait(2 * MINUTE - 1);
    expect(channels()).toEqual([2]);
    wait(1);
    expect(channels()).toEqual([]);
  });
});

describe('the storage', () => {
  // Eight starts, 27 hours apart. Each falls three hours later in the day than the one before, so
  // together they go once around the clock, and the date changes as well.
  const STARTS = Array.from({ length: 8 }, (_, step) => NOW - 10.5 * HOUR + step * 27 * HOUR);

  it.each(STARTS.map((now) => [dateText(now), now]))('%s: holds the files of the events, as promised', (_, now) => {
    const { camera, list, file } = cameras('demo', now);
    const events = (day: string) => camera('data', 101, { vs: 101, date1: day, date2: day }).rows;
    const day = dayText(now - DAY);
    const files = list(FOLDER).filter(({ name }) => name.startsWith(day));
    const named = events(day).flatMap((row) => (row.files ?? []).map(({ file: name }) => name));
    // The events name their files as .mp4 even where the storage holds a .ts, so the endings are
    // made equal before comparing.
    const noticed = files.filter(({ event }) => event).map(({ name }) => name.replace('.ts', '.mp4'));
    expect(noticed.sort()).toEqual(named.sort());
    expect(events(dayText(now))).not.toEqual([]);
    expect(files.filter(({ event }) => !event)).toHaveLength(1);
    expect(files.some(({ event, location }) => event && !location)).toBe(true);
    expect(files.some(({ name }) => name.endsWith('.ts'))).toBe(true);
    const lacking = files.filter(({ name }) => file(`/media/db/n/864000000799819/${name}`).status === 404);
    // What the media address does not have must be found in the storage. The set has to hold
    // exactly 200, so the test also fails if no file is lacking at all.
    expect(new Set(lacking.map(({ path }) => file(`/storage/${path}`).status))).toEqual(new Set([200]));
  });

  it('gets what was asked for a little later, and loses what is deleted', () => {
    const { camera, list, wait, demo, file, get } = cameras();
    // A name begins with its day and goes on after it, so it sorts behind the bare day; this keeps
    // the files of today that belong to no event.
    const today = () =>
      list(FOLDER).filter(({ type, event, name }) => type === 'file' && !event && name > dayText(NOW));
    const [recording] = camera('history_list', 101, { camid: 3, date: dayText(NOW) }).rows;
    camera('upload_file', 101, { filename: recording?.f });
    camera('capture', 101, { camid: 1 });
    camera('short_video', 101, { camid: 1 });
    expect(today()).toEqual([]);
    // Three requests, three files: the recording, the picture and the short video, none of which
    // was there before the wait.
    wait(15_000);
    const [first, ...others] = today();
    expect(others).toHaveLength(2);
    // In an MP4 file the first four bytes are a length and the next four the type "ftyp". Getting
    // just these shows that ranges work, with 206 for a part.
    expect(file(`/storage/${first?.path}`, 'bytes=4-7')).toMatchObject({ status: 206, body: Buffer.from('ftyp') });
    const path = `/dashcam/api/files/delete/${first?.path}`;
    // A GET must not delete: it is turned away with 405, and the file is still there for the
    // DELETE that follows.
    expect(get(path).status).toBe(405);
    expect(demo.answer({ method: 'DELETE', path, params: {} }).body).toMatchObject({ success: true });
    expect(today()).toEqual(others);
    expect(file(`/storage/${first?.path}`).status).toBe(404);
  });

  it('lists one level unless asked for all, and no folder that is empty', () => {
    const { list, get } = cameras();
    expect(list('100', '')).toContainEqual({ type: 'directory', path: FOLDER, name: '864000000799819' });
    // Direct children of "100" have two parts in their path; a third would mean that deeper levels
    // had slipped in.
    expect(list('100', '').filter(({ path }) => path.split('/').length !== 2)).toEqual([]);
    expect(get('/dashcam/api/files/list/100/864000000839414').status).toBe(404);
  });

  it('has a unit of 5000 files, and another of 1440 recordings a day', () => {
    const files = cameras('large').list('500/864039595055433');
    expect(files.filter(({ type }) => type === 'file')).toHaveLength(5000);
    // One recording for every minute: 24 * 60 = 1440. Yesterday is asked for because today is not
    // over yet.
    expect(cameras().camera('history_list', 113, { camid: 1, date: dayText(NOW - DAY) }).rows).toHaveLength(1440);
  });
});
