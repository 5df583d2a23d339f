import type { Push } from './types';

export const push: Push = {
  askPermission: async () => false,
  getToken: async () => '',
  deleteToken: async () => {},
  onTokenRenewed: () => () => {},
  installBackgroundHandler() {},
};
