import type { Session } from '../sessions';
import type { World } from '../world/world';
import type { Device } from './devices';

/** Somebody who is signed in on the administration socket has sent a line. */
export interface Asked {
  world: World;
  session: Session;
  now: number;
  /** Answers with a line, at once or some milliseconds later. */
  say(line: string, later?: number): void;
  /** Sends a line to the realtime sockets of an account. */
  tell(account: number, line: string, later: number): void;
  /** Somebody has begun to test this tracker. */
  tests(device: Device): void;
}
