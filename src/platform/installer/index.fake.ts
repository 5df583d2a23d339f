import type { InstalledApplication, Installer } from './types';

interface Controls {
  application: InstalledApplication | undefined;
  allowed: boolean;
  settingsOpened: number;
  /** The packages that the system was given. */
  installed: string[];
  reset(): void;
}

const application: InstalledApplication = { packageName: 'com.torvane.fleet', versionName: '1.0.0', versionCode: 1 };

export const installer: Installer & Controls = {
  application,
  allowed: true,
  settingsOpened: 0,
  installed: [],
  current: () => installer.application,
  canInstall: async () => installer.allowed,
  async openInstallSettings() {
    installer.settingsOpened += 1;
  },
  async install(uri) {
    installer.installed.push(uri);
  },
  reset() {
    Object.assign(installer, { application, allowed: true, settingsOpened: 0, installed: [] });
  },
};
