export interface InstalledApplication {
  packageName: string;
  versionName: string;
  versionCode: number;
}

/** Installing packages; a browser has no such thing and answers undefined or fails. */
export interface Installer {
  current(): InstalledApplication | undefined;
  canInstall(): Promise<boolean>;
  openInstallSettings(): Promise<void>;
  /** Hands a downloaded package to the system, which asks the user. */
  install(uri: string): Promise<void>;
}
