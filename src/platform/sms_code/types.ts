/** Text messages that carry this application's hash, read without a permission. */
export interface SmsCode {
  /** Undefined where the phone cannot tell. */
  applicationHash(): Promise<string | undefined>;
  /** Calls the listener with the whole message text; returns the function that stops listening. */
  listen(listener: (message: string) => void): () => void;
}
