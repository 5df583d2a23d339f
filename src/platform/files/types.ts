export interface DownloadProgress {
  /** Bytes written so far, and in all when the server says so. */
  downloaded: number;
  total: number | undefined;
}

/** The server answered a download with a status outside 200 to 299. */
export class DownloadRefused extends Error {
  override name = 'DownloadRefused';
  constructor(readonly status: number) {
    super(`The server answered with status ${status}.`);
  }
}

/** Files in the application's own cache folder. A file is known by the uri that `download` or `write` gave. */
export interface Files {
  /**
   * Replaces an earlier file of that name, and leaves no half file behind. Fails with `DownloadRefused`, else with
   * "Connection error": never with the address, which may hold the session's token.
   */
  download(url: string, fileName: string, onProgress?: (progress: DownloadProgress) => void): Promise<string>;
  /** A text is Base64. */
  write(content: string | Uint8Array<ArrayBuffer>, fileName: string): Promise<string>;
  size(uri: string): Promise<number>;
  /** Fewer bytes than asked for when the file ends before. */
  read(uri: string, from: number, length: number): Promise<Uint8Array>;
  remove(uri: string): Promise<void>;
}
