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
  /** Opens the system's page where the user lets this application install packages, and ends when he is back. */
  openInstallSettings(): Promise<void>;
  /**
   * Hands a downloaded package to the system, which asks the user, and ends when he is back. He has declined then: a new
   * version of this application ends the old one.
   */
  install(uri: string): Promise<void>;
}
