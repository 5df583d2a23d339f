/** A socket as Android has them: its close event may come late or never, and one closed while it connects still opens. */
export class FakeSocket {
  static readonly OPEN = 1;
  static made: FakeSocket[] = [];
  static attempts: number[] = [];
  static trouble: 'unreachable' | 'refused' | undefined;

  readyState = 0;
  sent: string[] = [];
  onopen?: () => void;
  onclose?: () => void;
  onmessage?: (event: { data: unknown }) => void;

  constructor(
    readonly url: string,
    _protocols?: string[],
    readonly options?: { headers: object },
  ) {
    FakeSocket.attempts.push(Date.now());
    if (FakeSocket.trouble === 'refused') throw new Error('Bad address');
    FakeSocket.made.push(this);
    if (FakeSocket.trouble) setTimeout(() => this.drop(), 0);
  }
  send(line: string) {
    this.sent.push(line);
  }
  close() {
    if (this.readyState < 2) this.readyState = 2;
  }

  open() {
    this.readyState = 1;
    this.onopen?.();
  }
  drop() {
    this.readyState = 3;
    this.onclose?.();
  }
  say(...lines: string[]) {
    for (const data of lines) this.onmessage?.({ data });
  }
}

/** Puts the fake in the place of the platform's sockets, with nothing made yet. */
export function useFakeSockets() {
  Object.assign(globalThis, { WebSocket: FakeSocket });
  FakeSocket.made = [];
  FakeSocket.attempts = [];
  FakeSocket.trouble = undefined;
}

export const living = () => FakeSocket.made.filter((socket) => socket.readyState < 2);
export const newest = () => FakeSocket.made.at(-1)!;
