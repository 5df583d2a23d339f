import * as SecureStore from 'expo-secure-store';

import type { SecureStore as Contract } from './types';

const options = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK };

export const secureStore: Contract = {
  get: (service) => SecureStore.getItemAsync(service, options),
  set: (service, secret) => SecureStore.setItemAsync(service, secret, options),
  remove: (service) => SecureStore.deleteItemAsync(service, options),
};
