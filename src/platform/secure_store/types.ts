/** One secret text for each service name, encrypted at rest and readable after the device's first unlock. */
export interface SecureStore {
  get(service: string): Promise<string | null>;
  set(service: string, secret: string): Promise<void>;
  remove(service: string): Promise<void>;
}
