import type { Faults } from './faults';
import type { World } from './world/world';

/** What the demo server's function takes and gives; the HTTP server, Jest and the browser journeys all speak this. */
export interface DemoRequest {
  method: 'GET' | 'POST' | 'DELETE';
  path: string;
  /** Query and form fields together. */
  params: Record<string, string>;
  cookie?: string;
  body?: string;
  /** What came in a form of several parts, by field. */
  files?: Record<string, DemoFile>;
  /** Scheme, host and port that the caller used, for the addresses in replies. */
  origin?: string;
}

export interface DemoFile {
  name: string;
  type: string;
  content: Uint8Array;
}

export interface DemoReply {
  status: number;
  /** A text goes out as it is, anything else as JSON. */
  body: unknown;
  type?: string;
  headers?: Record<string, string>;
}

export interface DemoSocket {
  receive(line: string): void;
  left(): void;
}

export interface Demo {
  /** Whose vehicles there are, for the servers beside the main one. */
  world: World;
  answer(request: DemoRequest): DemoReply;
  /**
   * One socket, without any network: `send` gets each line for the client. The address tells the administration's
   * socket from the realtime one.
   */
  connect(send: (line: string) => void, close: () => void, address?: string): DemoSocket;
  /** Sends the open sockets what happened up to now. */
  advance(): void;
  /** Computes, bit by bit, what the first request of the largest account would have to wait for. */
  prepare(): void;
  /** Sends one line to every signed-in socket. */
  push(line: string): void;
  faults: Faults;
}

/** Latitude and longitude in degrees. */
export type Spot = readonly [lat: number, lng: number];

export type StreetKind = 'highway' | 'avenue' | 'street';

export interface Street {
  name: string;
  kind: StreetKind;
  /** Speed limit in km/h. */
  limit: number;
  line: Spot[];
}

export interface Area {
  name: string;
  kind: 'park' | 'water';
  /** Closed outline: the last spot is the first one again. */
  outline: Spot[];
}

export interface Place {
  name: string;
  kind: 'district' | 'landmark';
  at: Spot;
}

export interface City {
  name: string;
  centre: Spot;
  bounds: { south: number; west: number; north: number; east: number };
  streets: Street[];
  areas: Area[];
  places: Place[];
}
