import type { Vehicle } from '../world/fleet_types';
import { perWorld } from '../world/kept';
import type { World } from '../world/world';
import { hasSound, type Camera } from './camera';
import { FILM } from './film';

/** One camera's pictures on their way to the relay, because somebody asked for them. */
export interface Stream {
  vehicle: Vehicle;
  channel: number;
  mode: 'LIVE' | 'PLAYBACK';
  begins: number;
  ends: number;
  /** How far its pictures lie in the past: a recording plays as if it were live. */
  behind: number;
}

const streamsOf = perWorld(() => new Set<Stream>());

export const addStream = (world: World, stream: Stream) => void streamsOf(world).add(stream);

/** Those that run or are about to. */
const openStreams = (world: World, now: number) => [...streamsOf(world)].filter(({ ends }) => now < ends);

export const streamsOfUnit = (world: World, vehicle: Vehicle, mode: Stream['mode'], now: number) =>
  openStreams(world, now).filter((stream) => stream.vehicle === vehicle && stream.mode === mode);

export function stopStreams(world: World, vehicle: Vehicle, mode: Stream['mode']) {
  const streams = streamsOf(world);
  for (const stream of streams) if (stream.vehicle === vehicle && stream.mode === mode) streams.delete(stream);
}

/** What the relay receives. A channel has one address, which a playback takes from the live picture. */
function received(world: World, now: number): Stream[] {
  const open = openStreams(world, now);
  const isHidden = ({ vehicle, channel, mode }: Stream) =>
    mode === 'LIVE' && open.some((one) => one.vehicle === vehicle && one.channel === channel && one.mode !== mode);
  return open.filter((stream) => stream.begins <= now && !isHidden(stream));
}

export const isReceived = (world: World, stream: Stream, now: number) => received(world, now).includes(stream);

export const streamAt = (world: World, imei: string, channel: number, now: number) =>
  received(world, now).find((stream) => stream.vehicle.imei === imei && stream.channel === channel);

export const cameraOf = ({ vehicle, channel }: Pick<Stream, 'vehicle' | 'channel'>): Camera => ({
  name: vehicle.tag,
  channel,
});

export const registry = (world: World, now: number) => ({
  streams: received(world, now).map((stream) => ({
    deviceId: stream.vehicle.imei,
    channel: stream.channel,
    gotKeyFrame: true,
    lastFrameTime: now,
    host: 'local',
    width: FILM.width,
    height: FILM.height,
    ...(hasSound(cameraOf(stream)) && { audioCodec: 'aac' }),
  })),
});
