import { appState } from '@/platform/app_state';
import type { AppStateName } from '@/platform/app_state/types';
import { pageOrigin } from '@/platform/page';

import { networkStatus } from '../server/network_status';

const RECONNECT_INTERVAL = 5000;
const LONGEST_RECONNECT_INTERVAL = 60_000;
const HEARTBEAT_INTERVAL = 30_000;
const PONG_TIMEOUT = 10_000;
const SETTLE_TIMEOUT = 30_000;

export interface SocketAddress {
  url: string;
  /**
   * Goes with the opening request. A browser sends its own cookies in its place. Android sends those besides that it
   * keeps for all paths of the host, in a header before this one.
   */
  cookie?: () => string;
}

interface Owner {
  /** A socket is being opened. */
  opening?: () => void;
  /** The server listens. The owner says by `settle` when the socket serves its purpose. */
  opened: () => void;
  /** Every message but the answers to the heartbeat. */
  heard: (message: string) => void;
  /** The socket that was opening or open is gone. */
  closed: () => void;
}

type Timer = ReturnType<typeof setTimeout>;

/**
 * Keeps one socket of text lines open, from `connect` to `disconnect`. It holds at most one: whichever it lets go of is
 * closed, and what that one still reports is ignored.
 */
export class Connection {
  private ws: WebSocket | undefined;
  /** None while nobody wants a connection. */
  private address: SocketAddress | undefined;
  private settled = false;
  private attempts = 0;
  private appState: AppStateName = 'active';

  private reconnectTimer: Timer | undefined;
  private settleTimer: Timer | undefined;
  private heartbeatTimer: Timer | undefined;
  private pongTimer: Timer | undefined;

  constructor(
    private readonly owner: Owner,
    private readonly mostAttempts: number,
  ) {
    appState.subscribe((state) => this.handleAppState(state));
    networkStatus.subscribe((isOnline) => isOnline && this.wake());
  }

  get isOpen() {
    return this.ws !== undefined && this.ws.readyState === WebSocket.OPEN;
  }

  /** In the background a phone is told by pushes. A hidden browser window hears of an alarm by its socket alone. */
  private get rests() {
    return this.appState !== 'active' && !pageOrigin();
  }

  connect(address: SocketAddress) {
    this.drop();
    this.address = address;
    this.attempts = 0;
    this.open();
  }

  disconnect() {
    this.address = undefined;
    clearTimeout(this.reconnectTimer);
    this.drop();
  }

  /** Gives the open socket up for a new one, as if it had died. */
  renew() {
    if (this.ws && this.isOpen) this.handleClose(this.ws);
  }

  /** A line that no open socket can take is dropped; whoever must know looks at `isOpen` first. */
  send(line: string) {
    if (this.isOpen) this.ws?.send(line);
  }

  /** From now on the heartbeat watches the socket. `attempts` is where the waiting for its successor begins. */
  settle(attempts: 0 | 1) {
    this.settled = true;
    this.attempts = attempts;
    clearTimeout(this.settleTimer);
    this.startHeartbeat();
  }

  /** After the background or a time without a network: the connection may have died unnoticed, or been given up. */
  wake() {
    if (this.rests) return;
    if (!this.isOpen) {
      this.attempts = 0;
      this.open();
    } else if (this.settled) {
      this.startHeartbeat();
      this.sendPing();
    }
  }

  private open() {
    clearTimeout(this.reconnectTimer);
    const { address } = this;
    if (!address || this.attempts >= this.mostAttempts) return;
    this.drop();
    this.attempts++;
    this.owner.opening?.();
    let socket: WebSocket;
    try {
      socket = openSocket(address);
    } catch {
      this.scheduleReconnect();
      return;
    }
    this.ws = socket;
    // On a bad network an attempt can hang without ever failing.
    this.settleTimer = setTimeout(() => this.handleClose(socket), SETTLE_TIMEOUT);
    socket.onopen = () => {
      if (socket === this.ws) this.owner.opened();
      // On Android a socket that is closed while it connects opens all the same.
      else socket.close();
    };
    socket.onmessage = ({ data }: MessageEvent<unknown>) => {
      if (socket !== this.ws || typeof data !== 'string') return;
      if (data.startsWith('PONG')) clearTimeout(this.pongTimer);
      else this.owner.heard(data);
    };
    socket.onclose = () => this.handleClose(socket);
  }

  private handleClose(socket: WebSocket) {
    if (socket !== this.ws) return;
    this.drop();
    if (this.address && !this.rests && !this.ws) this.scheduleReconnect();
  }

  /** Lets go of the current socket at once: the close event of a dead connection may come a minute late. */
  private drop() {
    const { ws } = this;
    if (!ws) return;
    this.ws = undefined;
    this.settled = false;
    clearTimeout(this.settleTimer);
    this.stopHeartbeat();
    ws.close();
    this.owner.closed();
  }

  private scheduleReconnect() {
    clearTimeout(this.reconnectTimer);
    const delay = Math.min(RECONNECT_INTERVAL * 1.5 ** (this.attempts - 1), LONGEST_RECONNECT_INTERVAL);
    this.reconnectTimer = setTimeout(() => this.open(), delay);
  }

  private startHeartbeat() {
    this.stopHeartbeat();
    this.heartbeatTimer = setInterval(() => this.sendPing(), HEARTBEAT_INTERVAL);
  }

  private stopHeartbeat() {
    clearInterval(this.heartbeatTimer);
    clearTimeout(this.pongTimer);
  }

  private sendPing() {
    const { ws } = this;
    if (!ws || !this.isOpen) return;
    clearTimeout(this.pongTimer);
    this.pongTimer = setTimeout(() => this.handleClose(ws), PONG_TIMEOUT);
    this.send('PING');
  }

  private handleAppState(state: AppStateName) {
    const previous = this.appState;
    this.appState = state;
    if (this.rests) this.stopHeartbeat();
    else if (state === 'active' && previous !== 'active') this.wake();
  }
}

/** React Native's sockets take headers besides, which a browser's ignore. */
type SocketWithHeaders = new (url: string, protocols?: string[], options?: { headers: object }) => WebSocket;

function openSocket({ url, cookie }: SocketAddress) {
  const Socket = WebSocket as SocketWithHeaders;
  const Cookie = cookie?.();
  return Cookie ? new Socket(url, undefined, { headers: { Cookie } }) : new Socket(url);
}
