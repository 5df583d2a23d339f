/** One secret text for each service name, encrypted at rest and readable after the device's first unlock. */
export interface SecureStore {
  get(service: string): Promise<string | null>;
  /**
   * In a browser each window goes on reading the secret of the owner that it has named last, also after a reload. A new
   * window reads what was set last in any of them. An owner's name begins with the person's, and a blank.
   */
  set(service: string, secret: string, owner?: string): Promise<void>;
  /** Of every owner but other people in open windows. This person's windows begin anew without it. */
  remove(service: string): Promise<void>;
}
