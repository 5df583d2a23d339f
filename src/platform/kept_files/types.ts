/** Files that the application keeps until it removes them itself, whatever happens to what they were copied from. */
export interface KeptFiles {
  /** Copies a file there and gives its path, which is good after a restart too. Fails when it cannot be copied. */
  keep(uri: string, folder: string, name: string): Promise<string>;
  /** The address by which a picture or a form reads it now; undefined when it is gone. */
  addressOf(path: string): Promise<string | undefined>;
  remove(path: string): Promise<void>;
}
