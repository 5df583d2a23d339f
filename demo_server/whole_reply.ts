import type { DemoReply } from './types';

/** What an answer returns in place of a body when it has a status or a type of its own. Its body may be a promise. */
export class WholeReply {
  constructor(readonly reply: DemoReply) {}
}
