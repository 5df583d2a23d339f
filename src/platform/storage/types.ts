/** Texts kept on the device by key, of any length. Every operation may fail. */
export interface KeyValueStorage {
  get(key: string): Promise<string | null>;
  set(key: string, value: string): Promise<void>;
  remove(...keys: string[]): Promise<void>;
  keys(): Promise<string[]>;
}
