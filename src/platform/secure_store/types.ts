/** One secret text for each service name, encrypted at rest and readable after the device's first unlock. */
export interface SecureStore {
  get(service: string): Promise<string | null>;
  /**
   * In a browser each window goes on reading the secret of the owner that it has named last, also after a reload. A new
   * window reads what was set last in any of them. An owner's name is the person's, a blank, and the account's.
   */
  set(service: string, secret: string, owner?: string): Promise<void>;
  /** Of this window's person, in every account. All of that person's windows begin anew; other people's go on. */
  remove(service: string): Promise<void>;
}
