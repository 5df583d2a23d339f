import type { Installer } from './types';

async function unavailable() {
  throw new Error('A browser installs no packages.');
}

export const installer: Installer = {
  current: () => undefined,
  canInstall: async () => false,
  openInstallSettings: unavailable,
  install: unavailable,
};
