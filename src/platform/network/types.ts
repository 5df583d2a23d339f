export interface NetworkReport {
  connected: boolean;
  /** Undefined while the platform does not know. */
  internetReachable: boolean | undefined;
}

export interface Network {
  fetch(): Promise<NetworkReport>;
  subscribe(listener: (report: NetworkReport) => void): () => void;
}
