export interface SharedFile {
  /** A phone shows the name that the file has there. */
  filename: string;
  mimeType: string;
}

/**
 * Opens the share sheet for a file of `platform/files`, and ends when that closes. Cancelling is no failure. A phone first
 * waits until the user is here and no other sheet is open. `isWanted` is asked right before: whoever is here by then may
 * be signed in as somebody else.
 */
export type ShareLocalFile = (uri: string, file: SharedFile, isWanted: () => boolean) => Promise<void>;
