export interface NfcState {
  /** The phone has a reader. */
  supported: boolean;
  /** It is switched on. */
  enabled: boolean;
}

export interface Nfc {
  state(): Promise<NfcState>;
  /** Tells the identifier of every tag held against the phone until the function given is called. Fails without a reader. */
  watch(onTag: (identifier: string) => void): Promise<() => void>;
}
