import * as Application from 'expo-application';
import { File } from 'expo-file-system';
import { startActivityAsync } from 'expo-intent-launcher';

import type { Installer } from './types';

const GRANT_READ = 0x1;
/** In a task of its own the installer does not keep the caller waiting for its outcome. */
const NEW_TASK = 0x10000000;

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
    await startActivityAsync('android.settings.MANAGE_UNKNOWN_APP_SOURCES', {
      data: `package:${Application.applicationId}`,
      flags: NEW_TASK,
    });
  },
  async install(uri) {
    await startActivityAsync('android.intent.action.VIEW', {
      data: new File(uri).contentUri,
      type: 'application/vnd.android.package-archive',
      flags: GRANT_READ | NEW_TASK,
    });
  },
};
