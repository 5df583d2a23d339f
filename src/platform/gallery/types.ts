import type { PermissionReason } from '../device/types';

/** The phone's pictures and clips; a browser has its downloads in their place. */
export interface Gallery {
  /** Asks only where the system needs it. */
  askPermission(reason: PermissionReason): Promise<boolean>;
  /**
   * Copies a file of `platform/files` there; its extension says what it is. Gives the name that it got, and where it
   * lies, if that can be known.
   */
  add(uri: string, filename: string): Promise<{ filename: string; path: string }>;
}
