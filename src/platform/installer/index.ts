import * as Application from 'expo-application';
import { File } from 'expo-file-system';
import { startActivityAsync, type IntentLauncherParams } from 'expo-intent-launcher';

import { nextReturn } from '../app_state/foreground';
import type { Installer } from './types';

const GRANT_READ = 0x1;

/**
 * The user's return counts as well as the answer: one that the library misses would keep the caller waiting for ever. It
 * misses those of pages that are opened in a task of their own.
 */
const visit = (action: string, params: IntentLauncherParams) =>
  Promise.race([startActivityAsync(action, params), nextReturn()]);

export const installer: Installer = {
  current() {
    const { applicationId, nativeApplicationVersion, nativeBuildVersion } = Application;
    return applicationId
      ? {
          packageName: applicationId,
          versionName: nativeApplicationVersion ?? '',
          versionCode: Number(nativeBuildVersion) || 0,
        }
      : undefined;
  },
  canInstall: async () => true,
  async openInstallSettings() {
    await visit('android.settings.MANAGE_UNKNOWN_APP_SOURCES', { data: `package:${Application.applicationId}` });
  },
  async install(uri) {
    await visit('android.intent.action.VIEW', {
      data: new File(uri).contentUri,
      type: 'application/vnd.android.package-archive',
      flags: GRANT_READ,
    });
  },
};
