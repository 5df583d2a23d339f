export interface InstalledApplication {
  packageName: string;
  versionName: string;
  versionCode: number;
}

/** Installing packages; a browser has no such thing and answers undefined or fails. */
export interface Installer {
  current(): InstalledApplication | undefined;
  /**
   * Whether `install` can be tried. Android itself asks for its leave during the first installation, and leads to the
   * setting then.
   */
  canInstall(): Promise<boolean>;
  /** Opens the system's page where the user lets this application install packages. */
  openInstallSettings(): Promise<void>;
  /** Hands a downloaded package to the system, which asks the user; done when the system's question shows. */
  install(uri: string): Promise<void>;
}
