/** What the phone says when it asks for a permission a second time. */
export interface PermissionReason {
  title: string;
  message: string;
  accept: string;
  refuse: string;
}

/** Small facilities of the phone. */
export interface Device {
  /** Opens a web page, store page, "tel:", "mailto:" or another application; fails when nothing can open it. */
  openAddress(address: string): Promise<void>;
  copyText(text: string): Promise<void>;
  /** One duration or a pattern (pause first), in milliseconds. */
  vibrate(pattern: number | number[]): void;
  /** Colours what the system draws around the application, the navigation bar above all. */
  setSystemBars(navigationBarColor: string, dark: boolean): Promise<void>;
  /** Android's API level; 0 elsewhere. */
  apiLevel: number;
  /** Asks to read the phone's position. */
  askLocationPermission(reason?: PermissionReason): Promise<boolean>;
}
