/*
 * Answers HTTP requests for the stream registry and for the files that the vehicles' cameras have
 * stored. cameraData turns the path into a task and a place, finds the account, gathers the files
 * below that place, and then totals, lists or deletes them. The files come from storedFiles at the
 * time of the request; a deletion is passed on to deleteFile. isCameraData tells which paths
 * belong here and should be asked first, since cameraData takes any other path for a totals
 * request.
 */
import type { DemoReply, DemoRequest } from '../types';
import { registry } from '../video/streams';
import { alarmName, cameraGrade, SENSOR_CHECK } from '../world/alarm_table';
import { stateAt } from '../world/days';
import type { Happening } from '../world/events';
import { addressOf } from '../world/places';
import { between } from '../world/random';
import { deleteFile, pathOf, storedFiles, type StoredFile } from '../world/stored_files';
import type { World } from '../world/world';

const REGISTRY = '/video/api/streams';
/**
 * The second group is the place, as account/IMEI/rest, and may be absent.
 */
const FILES = /^\/dashcam\/api\/files\/(list|delete)(?:\/(.*))?$/;
const TOTALS = /^\/dashcam\/api\/clients\/([^/]+)\/detail$/;

const failure = (status: number, error: string): DemoReply => ({ status, body: { success: false, error } });
const NOT_FOUND = failure(404, 'NOT_FOUND');

export const isCameraData = (path: string) => path === REGISTRY || FILES.test(path) || TOTALS.test(path);

/** The relay's registry and the dashcam server's file API. Like the real ones, they ask for no credentials. */
export function cameraData(world: World, { method, path, params }: DemoRequest, now: number): DemoReply {
  if (path === REGISTRY) return { status: 200, body: registry(world, now) };
  // For /dashcam/api/files/list/7/123 this gives task list and asked 7/123. A path that FILES does
  // not match leaves the array empty, so the defaults apply: task totals, and the account taken
  // from TOTALS.
  const [, task = 'totals', asked = TOTALS.exec(path)?.[1] ?? ''] = FILES.exec(path) ?? [];
  if (method !== (task === 'delete' ? 'DELETE' : 'GET')) return failure(405, 'METHOD_NOT_ALLOWED');
  // Dropping empty segments makes leading, doubled and trailing slashes harmless.
  const segments = asked.split('/').filter(Boolean);
  // Without an account in the path there is nothing to list, so the root of the store is refused.
  if (!segments.length) return failure(403, 'ACCESS_DENIED');
  const account = world.accounts.find(({ id }) => String(id) === segments[0]);
  if (!account) return NOT_FOUND;

  const fleet = world.fleet(account);
  const place = segments.join('/');
  // A second segment, if given, must be the vehicle's IMEI. The slash added to both sides keeps
  // 7/12 from matching 7/123 and still lets a file's full path match itself.
  const files = fleet.vehicles
    .filter(({ cameras, imei }) => cameras && (segments[1] ?? imei) === imei)
    .flatMap((vehicle) => storedFiles(fleet, vehicle, now))
    .filter((file) => `${pathOf(file)}/`.startsWith(`${place}/`));
  const size = files.reduce((sum, file) => sum + sizeOf(file), 0);
  const done = (body: object) => ({ status: 200, body: { success: true, ...body } });

  // Comes before the check for no files: an account without files has totals of zero, while
  // listing or deleting nothing is a 404.
  if (task === 'totals') return done({ total_files: files.length, total_size: size, total_size_human: sizeText(size) });
  if (!files[0]) return NOT_FOUND;
  if (task === 'list') {
    const items = listing(place, files, params.recursive === 'true');
    return done({ path: place, count: items.length, items });
  }
  for (const file of files) deleteFile(fleet, file);
  // The place is a prefix of the first file's path; if the two differ, it was a folder.
  const was_directory = pathOf(files[0]) !== place;
  return done({ deleted: place, was_directory, size_freed: size, size_freed_human: sizeText(size) });
}

function listing(place: string, files: StoredFile[], recursive: boolean) {
  // Looks for a slash beyond the place itself. With place 7, the folder 7/123 is shown, but
  // 7/123/a.ts only when recursive.
  const isShown = (path: string) => recursive || !path.includes('/', place.length + 1);
  // Folders exist only as parts of file paths. Each path is cut at its slashes from the right
  // until the place is reached: below 7, the path 7/123/d/a.ts adds 7/123/d and 7/123. The Set
  // removes repeats.
  const folders = new Set<string>();
  for (const path of files.map(pathOf))
    for (let end = path.lastIndexOf('/'); end > place.length; end = path.lastIndexOf('/', end - 1))
      folders.add(path.slice(0, end));
  return [
    ...[...folders].filter(isShown).map((path) => ({ type: 'directory', path, name: path.replace(/^.*\//, '') })),
    ...files.filter((file) => isShown(pathOf(file))).map(item),
  ];
}

/**
 * A duration of 0 marks a picture. A file without an event gets no event or location keys, as
 * spreading undefined adds nothing.
 */
const item = (file: StoredFile) => ({
  type: 'file',
  path: pathOf(file),
  name: file.name,
  size: sizeOf(file),
  mtime: new Date(file.arrives).toISOString(),
  is_video: file.lasts > 0,
  is_image: file.lasts === 0,
  ...(file.event && described(file.event)),
});

function described({ vehicle, code, at }: Happening) {
  const event = { event: alarmName(code), ...cameraGrade(code) };
  // A sensor check is reported without address or location.
  if (code === SENSOR_CHECK) return { event };
  const { spot, street, speed } = stateAt(vehicle, at);
  const [latitude, longitude] = spot.map((degrees) => Number(degrees.toFixed(6)));
  return { event: { ...event, address: addressOf(spot, street) }, location: { latitude, longitude, speed } };
}

/** About that of the file, which is made only when somebody fetches it. */
const sizeOf = ({ lasts, at, channel }: StoredFile) =>
  Math.round((lasts ? lasts * 35 : 18_000) * between(0.9, 1.1, Math.floor(at / 1000), channel));

/**
 * 1536 bytes read 1.5 KB; from 1,048,576 bytes on the unit is MB.
 */
const sizeText = (bytes: number) =>
  bytes < 2 ** 20 ? `${(bytes / 2 ** 10).toFixed(1)} KB` : `${(bytes / 2 ** 20).toFixed(1)} MB`;
