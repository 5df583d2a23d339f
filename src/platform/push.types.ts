/** Messages that the server pushes to this device. A build or browser without the service fails or answers empty. */
export interface Push {
  askPermission(): Promise<boolean>;
  getToken(): Promise<string>;
  deleteToken(): Promise<void>;
  onTokenRenewed(listener: (token: string) => void): () => void;
  /** Fails when the build has no push service. */
  installBackgroundHandler(): void;
}
