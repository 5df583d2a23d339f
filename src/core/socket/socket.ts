import { appState } from '@/platform/app_state';
import type { AppStateName } from '@/platform/app_state/types';

import { showIncomingChatMessage } from '../notifications/ride_chat';
import { SocketLines } from './socket_lines';

const RECONNECT_INTERVAL = 5000;
const LONGEST_RECONNECT_INTERVAL = 60_000;
const HEARTBEAT_INTERVAL = 30_000;
const PONG_TIMEOUT = 10_000;
const OPEN_TIMEOUT = 30_000;
const LOGIN_DELAY = 3000;
const MAX_RETRY = 30;

export interface SocketSettings {
  url: string;
  userId: number;
  /** 1 for a sub-user. */
  userLevel: 0 | 1;
  sessionId: string;
  accToken: string;
  subId?: number;
  onConnect?: () => void;
  onDisconnect?: () => void;
}

type Timer = ReturnType<typeof setTimeout>;

/**
 * The application's one connection to the realtime socket. It holds at most one socket: whichever it lets go of is
 * closed, and what that one still reports is ignored.
 */
export class WebSocketManager extends SocketLines {
  private ws: WebSocket | undefined;
  private config: SocketSettings | undefined;
  private manualClose = false;
  private signedIn = false;
  /** Opening attempts since a socket last opened. */
  private retryCount = 0;
  private appState: AppStateName = 'active';

  private reconnectTimer: Timer | undefined;
  private heartbeatTimer: Timer | undefined;
  private pongTimer: Timer | undefined;
  /** Waits for the current socket to open, then for the moment to sign it in. */
  private openingTimer: Timer | undefined;

  constructor() {
    super();
    appState.subscribe((state) => this.handleAppState(state));
  }

  get isConnected() {
    return this.ws?.readyState === WebSocket.OPEN;
  }

  /** The server knows who speaks: what is sent earlier is lost. */
  get isSignedIn() {
    return this.isConnected && this.signedIn;
  }

  connect(config: SocketSettings) {
    this.dropSocket();
    this.config = config;
    this.manualClose = false;
    this.retryCount = 0;
    this.initWebSocket();
  }

  disconnect() {
    this.manualClose = true;
    this.clearReconnectTimer();
    this.dropSocket();
  }

  destroy() {
    this.disconnect();
    this.removeListeners();
  }

  /** A line that no open socket can take is dropped; whoever must know looks at `isConnected` first. */
  send(line: string) {
    if (this.isConnected) this.ws?.send(line);
  }

  private sendFields(...fields: (string | number)[]) {
    this.send(fields.join('|'));
  }

  private initWebSocket() {
    this.clearReconnectTimer();
    const { config } = this;
    if (!config || this.retryCount >= MAX_RETRY) return;
    this.dropSocket();
    this.retryCount++;
    let socket: WebSocket;
    try {
      socket = new WebSocket(config.url);
    } catch {
      this.scheduleReconnect();
      return;
    }
    this.ws = socket;
    // On a bad network an attempt can hang without ever failing.
    this.openingTimer = setTimeout(() => this.handleClose(socket), OPEN_TIMEOUT);
    socket.onopen = () => {
      if (socket === this.ws) this.handleOpen(config);
      // On Android a socket that is closed while it connects opens all the same.
      else socket.close();
    };
    socket.onmessage = ({ data }: MessageEvent<unknown>) => {
      if (socket === this.ws && typeof data === 'string') this.handleLine(data);
    };
    socket.onclose = () => this.handleClose(socket);
  }

  private handleOpen(config: SocketSettings) {
    this.retryCount = 0;
    clearTimeout(this.openingTimer);
    this.openingTimer = setTimeout(() => {
      const { userId, userLevel, sessionId, accToken, subId = 0 } = config;
      this.sendFields('ACNT', userId, userLevel, sessionId, accToken, subId);
    }, LOGIN_DELAY);
    this.startHeartbeat();
    config.onConnect?.();
  }

  private handleLine(line: string) {
    if (line.startsWith('PONG')) {
      clearTimeout(this.pongTimer);
      return;
    }
    const fields = line.split('|');
    const verb = fields[0] ?? '';
    if (verb === 'ACNT' && this.config) {
      const { userId, userLevel, sessionId } = this.config;
      this.sendFields('ACNT', userId, userLevel, sessionId);
      return;
    }
    if (verb === '+Ok') this.setSignedIn(true);
    this.dispatch(verb, fields, line);
  }

  private handleClose(socket: WebSocket) {
    if (socket !== this.ws) return;
    this.dropSocket();
    if (!this.manualClose && this.appState === 'active' && !this.ws) this.scheduleReconnect();
  }

  /** Lets go of the current socket at once: the close event of a dead connection may come a minute late. */
  private dropSocket() {
    const { ws, config } = this;
    if (!ws) return;
    this.ws = undefined;
    this.setSignedIn(false);
    clearTimeout(this.openingTimer);
    this.stopHeartbeat();
    ws.close();
    config?.onDisconnect?.();
  }

  private setSignedIn(signedIn: boolean) {
    if (signedIn === this.signedIn) return;
    this.signedIn = signedIn;
    this.signIn.call();
  }

  private scheduleReconnect() {
    this.clearReconnectTimer();
    const delay = Math.min(RECONNECT_INTERVAL * 1.5 ** (this.retryCount - 1), LONGEST_RECONNECT_INTERVAL);
    this.reconnectTimer = setTimeout(() => this.initWebSocket(), delay);
  }

  private clearReconnectTimer() {
    clearTimeout(this.reconnectTimer);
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
    if (!ws || !this.isConnected) return;
    clearTimeout(this.pongTimer);
    this.pongTimer = setTimeout(() => this.handleClose(ws), PONG_TIMEOUT);
    this.send('PING');
  }

  private handleAppState(state: AppStateName) {
    const previous = this.appState;
    this.appState = state;
    if (state === 'background') {
      this.stopHeartbeat();
    } else if (state === 'active' && previous !== 'active') {
      this.wake();
    }
  }

  /** After the background or a time without a network: the connection may have died unnoticed, or been given up. */
  wake() {
    if (this.appState !== 'active') return;
    if (this.isConnected) {
      this.startHeartbeat();
      this.sendPing();
    } else if (!this.manualClose) {
      this.retryCount = 0;
      this.initWebSocket();
    }
  }

  protected override showRideMessage(rideId: number, title: string, body: string) {
    void showIncomingChatMessage(rideId, title, body);
  }
}

export const wsManager = new WebSocketManager();
