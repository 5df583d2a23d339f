import { config } from '@/config';
import { isOperator } from '@/core/session/rights';
import { Connection } from '@/core/socket/connection';

import { liveSession } from './live_session';
import { ServerBoard } from './server_board';

/** Who signs in to the socket, with the web session that the server knows him by. */
export interface AdminSocketConfig {
  accid: number;
  /** 0 or less for the account's main user. */
  subid: number;
  session: string;
  token: string;
}

type User = Pick<AdminSocketConfig, 'accid' | 'subid'>;

/** The first attempt and thirty more. */
const MOST_ATTEMPTS = 31;

/**
 * The text connection to the server that holds the trackers' own connections. Screens share one; it is open while any
 * of them holds it.
 */
export class AdminSocket {
  private readonly board = new ServerBoard();
  private readonly connection = new Connection(
    {
      opening: () => this.board.set({ status: 'connecting' }),
      opened: () => this.board.set({ status: 'authenticating' }),
      heard: (message) => this.hear(message),
      closed: () => this.board.set({ status: 'disconnected' }),
    },
    MOST_ATTEMPTS,
  );
  private config: AdminSocketConfig | undefined;
  private user: User | undefined;
  private holders = 0;
  /** The client account whose devices are listed; −1 for none chosen. It outlives a connection. */
  private watchedAccount = -1;

  readonly getSnapshot = this.board.getSnapshot;
  readonly subscribe = this.board.subscribe;
  readonly clearConsole = this.board.clearConsole;
  readonly clearFailed = this.board.clearFailed;
  readonly clearAirtime = this.board.clearAirtime;

  get selectedUserId() {
    return this.watchedAccount;
  }

  /** Whether a command would arrive. The snapshot knows it a moment later. */
  get isConnected() {
    return this.board.status === 'connected';
  }

  /** Tries again at once, also after the last attempt, unless one is under way. */
  readonly retry = () => {
    if (this.board.status === 'disconnected') this.connection.wake();
  };

  /** Each call is given back by one `release`. */
  retain(config: AdminSocketConfig) {
    this.holders++;
    if (this.holders === 1 || this.board.status === 'disconnected') this.connect(config);
  }

  release() {
    this.holders = Math.max(this.holders - 1, 0);
    if (this.holders) return;
    this.connection.disconnect();
    this.board.clear();
    this.board.set({ status: 'idle' });
  }

  /** What another user has watched is none of this one's business, nor is what only that one may see. */
  setUser(user: User) {
    const { accid, subid } = this.user ?? user;
    this.user = user;
    if (user.accid === accid && user.subid === subid) return;
    this.watchedAccount = -1;
    this.board.set({ isAdmin: isOperator(user) });
  }

  readonly requestVehicles = (accountId?: number) => {
    this.watchedAccount = accountId ?? this.config?.accid ?? -1;
    this.board.clearVehicles();
    this.connection.send(`MLIST;${this.watchedAccount}`);
  };
  readonly locate = (vindex: number) => this.connection.send(`mposition;${vindex}`);
  readonly rebootDevice = (vindex: number) => this.connection.send(`mrestart;${vindex}`);
  readonly disconnectDevice = (vindex: number) => this.connection.send(`mdisconnect;${vindex}`);
  readonly deviceInfo = (vindex: number) => this.connection.send(`MINFO;${vindex}`);
  readonly refreshPool = () => this.connection.send('MPOOL');
  readonly refreshFailed = () => this.connection.send('MFAILED');
  readonly refreshAirtime = () => this.connection.send('MAIRTIME');
  readonly sendConsole = (line: string) => this.connection.send(line);
  /** To the device over its GPRS link. */
  readonly sendDeviceCmd = (vindex: number, command: string) =>
    this.connection.send(`mcmd;${vindex}#${command.replaceAll(';', '@@')}`);
  readonly sendDeviceSms = (vindex: number, text: string) => this.connection.send(`msend;${vindex}|${text}`);
  /** `params` such as "n=1;state=0". */
  readonly sendUcm = (command: string, vindex: number, params?: string) =>
    this.connection.send(`MUCM;${command};${vindex}${params ? `;${params}` : ''}`);
  readonly ucmCapabilities = (vindex: number) => this.connection.send(`MUCM;CAPJSON;${vindex}`);
  readonly ucmHelp = () => this.connection.send('MUCM;HELP');

  private connect(settings: AdminSocketConfig) {
    this.config = settings;
    this.board.set({ isAdmin: isOperator(settings) });
    const cookie = () => (this.config?.session ? `JSESSIONID=${this.config.session}` : '');
    this.connection.connect({ url: `${config.socketServer}/ws/WebClient`, cookie });
  }

  /** The web session may have ended since it was looked up: the next attempt signs in with the one that there is now. */
  private async renewSession() {
    const refused = this.config;
    const session = await liveSession();
    if (refused && session && this.config === refused) this.config = { ...refused, session };
  }

  private hear(message: string) {
    const line = message.replace(/\r?\n$/, '');
    if (!line) return;
    if (/^\*{3}CNT(=|$)/.test(line)) this.connection.send('PING');
    if (!this.board.read(line)) this.hearText(line);
  }

  /** The server asks who is there by prompts for people; what is none of them is for people to read. */
  private hearText(line: string) {
    if (!this.config) return;
    const { accid, subid, session, token } = this.config;
    if (line.includes('login:')) this.connection.send(`uid:${accid}`);
    else if (line.includes('Password for user'))
      this.connection.send(`jsession:${[session, accid, subid, token].join('|')}`);
    else if (line.includes('+OK Welcome')) this.begin();
    else if (line.includes('+ERROR Access denied')) {
      this.board.pushConsole(line);
      if (this.board.status === 'authenticating') void this.renewSession();
    } else if (!line.startsWith('+OK')) this.board.pushConsole(line);
  }

  private begin() {
    this.board.set({ status: 'connected' });
    this.connection.settle(1);
    if (this.watchedAccount <= 0) this.watchedAccount = this.config?.accid ?? -1;
    this.connection.send(`MLIST;${this.watchedAccount}`);
    this.refreshFailed();
    this.refreshAirtime();
    if (this.config && isOperator(this.config)) this.refreshPool();
  }
}

export const adminSocket = new AdminSocket();
