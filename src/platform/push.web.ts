import type { Push } from './push.types';

export const push: Push = {
  askPermission: async () => false,
  getToken: async () => '',
  deleteToken: async () => {},
  onTokenRenewed: () => () => {},
  installBackgroundHandler() {},
};
