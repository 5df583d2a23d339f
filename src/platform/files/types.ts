export interface DownloadProgress {
  /** Bytes written so far, and in all when the server says so. */
  downloaded: number;
  total: number | undefined;
}

/** Files in the application's own cache folder. A file is known by the uri that `download` or `write` gave. */
export interface Files {
  /**
   * Replaces an earlier file of that name. Fails on any status outside 200 to 299 and leaves no half file behind.
   */
  download(url: string, fileName: string, onProgress?: (progress: DownloadProgress) => void): Promise<string>;
  /** A text is Base64. */
  write(content: string | Uint8Array<ArrayBuffer>, fileName: string): Promise<string>;
  size(uri: string): Promise<number>;
  /** Fewer bytes than asked for when the file ends before. */
  read(uri: string, from: number, length: number): Promise<Uint8Array>;
  remove(uri: string): Promise<void>;
}
