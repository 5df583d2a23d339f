import { showIncomingChatMessage } from '../notifications/ride_chat';
import { Connection } from './connection';
import { SocketLines } from './socket_lines';

const LOGIN_DELAY = 3000;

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

/** The application's one connection to the realtime socket. */
export class WebSocketManager extends SocketLines {
  private readonly connection = new Connection(
    { opened: () => this.handleOpen(), heard: (line) => this.handleLine(line), closed: () => this.handleClose() },
    // Whoever watches over a fleet all night must hear of an alarm after the longest outage, too.
    Infinity,
  );
  private config: SocketSettings | undefined;
  private signedIn = false;
  private signInTimer: ReturnType<typeof setTimeout> | undefined;

  get isConnected() {
    return this.connection.isOpen;
  }

  /** The server knows who speaks: what is sent earlier is lost. */
  get isSignedIn() {
    return this.isConnected && this.signedIn;
  }

  connect(config: SocketSettings) {
    this.disconnect();
    this.config = config;
    this.connection.connect(config);
  }

  disconnect() {
    this.connection.disconnect();
  }

  destroy() {
    this.disconnect();
    this.removeListeners();
  }

  /** A line that no open socket can take is dropped; whoever must know looks at `isConnected` first. */
  send(line: string) {
    this.connection.send(line);
  }

  /** Tries at once, without waiting for the next attempt's turn. */
  wake() {
    this.connection.wake();
  }

  /** Gives the open socket up for a new one, as if it had died. */
  renew() {
    this.connection.renew();
  }

  private sendFields(...fields: (string | number)[]) {
    this.send(fields.join('|'));
  }

  private handleOpen() {
    this.connection.settle(0);
    this.signInTimer = setTimeout(() => {
      if (!this.config) return;
      const { userId, userLevel, sessionId, accToken, subId = 0 } = this.config;
      this.sendFields('ACNT', userId, userLevel, sessionId, accToken, subId);
    }, LOGIN_DELAY);
    this.config?.onConnect?.();
  }

  private handleLine(line: string) {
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

  private handleClose() {
    clearTimeout(this.signInTimer);
    this.setSignedIn(false);
    this.config?.onDisconnect?.();
  }

  private setSignedIn(signedIn: boolean) {
    if (signedIn === this.signedIn) return;
    this.signedIn = signedIn;
    this.signIn.tell();
  }

  protected override showRideMessage(rideId: number, title: string, body: string) {
    void showIncomingChatMessage(rideId, title, body);
  }
}

export const wsManager = new WebSocketManager();
