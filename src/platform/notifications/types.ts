export type Importance = 'low' | 'default' | 'high';

export interface NotificationChannel {
  id: string;
  name: string;
  importance: Importance;
  sound: boolean;
  vibration: boolean;
  /** Milliseconds, pause first. */
  vibrationPattern?: number[];
  /** Whether a locked screen hides the text. */
  isPrivate?: boolean;
}

export interface LocalNotification {
  /** A second notification with the same id replaces the first. */
  id: string;
  title: string;
  subtitle?: string;
  body: string;
  data: Record<string, string>;
  channelId: string;
  color?: string;
  importance?: Importance;
}

/** Notifications that the application raises itself. */
export interface LocalNotifications {
  createChannel(channel: NotificationChannel): Promise<void>;
  /** While the user does not let the application notify, it shows nothing, and fails in a browser. */
  show(notification: LocalNotification): Promise<void>;
  cancel(id: string): Promise<void>;
  /**
   * Has the phone show it at that moment, also while the application is closed. One of the same id is replaced. A
   * browser can't, and does nothing.
   */
  schedule(notification: LocalNotification, at: Date): Promise<void>;
  /** The ids of those that are still to be shown. */
  scheduled(): Promise<string[]>;
  unschedule(id: string): Promise<void>;
  /** True when the user lets the application notify. */
  askPermission(): Promise<boolean>;
  /** Hands over the data of every pressed notification once, the one that started the application included. */
  onPress(listener: (data: Record<string, string>) => void): () => void;
}
