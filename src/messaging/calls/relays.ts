import { config } from '@/config';
import { list, record, text } from '@/core/server/read';
import { wsManager } from '@/core/socket/socket';
import type { IceServer } from '@/platform/web_rtc/types';

const WITHIN = 3000;

/** The servers that help two phones to find each other. The platform hands them out once in a run. */
export class Relays {
  servers: IceServer[] = [{ urls: config.stunServer }];
  private isKnown = false;
  private goOn = () => {};

  /** Without an answer a call goes on with what there is. */
  async ask() {
    if (this.isKnown) return;
    const answer = new Promise<void>((done) => (this.goOn = done));
    const timer = setTimeout(this.goOn, WITHIN);
    wsManager.send('CHAT|GET_TURN_CREDENTIALS');
    await answer;
    clearTimeout(timer);
  }

  take(servers: unknown) {
    if (!Array.isArray(servers)) return;
    this.servers = list(servers).map(record).flatMap(readServer);
    this.isKnown = true;
    this.goOn();
  }
}

/** One address that a peer connection does not understand would make every call fail. */
function readServer({ urls, username, credential }: ReturnType<typeof record>): IceServer[] {
  const login = { username: text(username), credential: text(credential) };
  const usable = login.username && login.credential ? /^(stun|turn)s?:/i : /^stuns?:/i;
  const known = (Array.isArray(urls) ? urls : [urls]).map((url) => text(url)).filter((url) => usable.test(url));
  return known.length ? [{ urls: known, ...(login.username && login) }] : [];
}
