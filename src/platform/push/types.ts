/** Messages that the server pushes to this device. A build without the service fails; a browser has an empty token. */
export interface Push {
  askPermission(): Promise<boolean>;
  getToken(): Promise<string>;
  deleteToken(): Promise<void>;
  onTokenRenewed(listener: (token: string) => void): () => void;
  /** Fails at once when the build has no push service. */
  installBackgroundHandler(): void;
}
