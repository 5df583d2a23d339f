import { NativeModules } from 'react-native';

import type { Nfc } from './types';

type Library = typeof import('react-native-nfc-manager');

/**
 * A build can lack the module. Its library fails then while it is loaded, and that ends the application even where it is
 * caught: so it is loaded only for a native side that is there.
 */
const library = () =>
  // eslint-disable-next-line @typescript-eslint/no-require-imports -- an import would load it as the application starts
  NativeModules.NfcManager ? (require('react-native-nfc-manager') as Library) : undefined;

const NONE = { supported: false, enabled: false };

export const nfc: Nfc = {
  async state() {
    const manager = library()?.default;
    if (!manager || !(await manager.isSupported())) return NONE;
    return { supported: true, enabled: await manager.isEnabled() };
  },
  async watch(onTag) {
    const found = library();
    if (!found) throw new Error('This phone has no NFC reader.');
    const { default: manager, NfcAdapter, NfcEvents } = found;
    await manager.start();
    manager.setEventListener(NfcEvents.DiscoverTag, (tag: { id?: string }) => tag.id && onTag(tag.id));
    // In the reader's own mode the phone opens no other application for a tag. Without a kind of tag it reads none.
    const { FLAG_READER_NFC_A: a, FLAG_READER_NFC_B: b, FLAG_READER_NFC_F: f, FLAG_READER_NFC_V: v } = NfcAdapter;
    await manager.registerTagEvent({ isReaderModeEnabled: true, readerModeFlags: a | b | f | v });
    return () => {
      manager.setEventListener(NfcEvents.DiscoverTag, null);
      manager.unregisterTagEvent().catch(() => undefined);
    };
  },
};
