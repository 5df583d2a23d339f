export interface SharedFile {
  /** A phone shows the name that the file has there. */
  filename: string;
  mimeType: string;
}

/** Opens the share sheet for a file of `platform/files`, and ends when that closes. Cancelling is no failure. */
export type ShareLocalFile = (uri: string, file: SharedFile) => Promise<void>;
