/*
 * Shows the camera over the screen while `qrRequest` holds a question, and answers it with a code
 * or an error. `GuardScanner.scanQr` sets the request; its `found` and `end` clear the store,
 * which takes the overlay away again. So each way out has to go through the request, or the
 * caller's promise would stay open.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Overlay } from '@/core/dialogs/overlay';
import { useT } from '@/core/i18n';
import { useStore } from '@/core/state/store';
import { TONES } from '@/core/theme/tones';
import { IconButton } from '@/kit/buttons/icon_button';
import { useInsets } from '@/kit/frame/insets';
import { UI_GLYPHS } from '@/kit/look/glyphs';
import { Text } from '@/kit/look/text';
import { askCameraPermission } from '@/platform/camera';
import { QrCamera } from '@/platform/qr_camera';

import { qrRequest, ScanError } from './guard_scanner';

/** Covers the screen with the camera's picture while a code is asked for. */
export function QrScanner() {
  const request = useStore(qrRequest);
  // Reads the store at the moment of unmounting. A scan still open is ended, so that its caller
  // does not wait for ever; after a finished scan the store is empty and nothing happens.
  const leave = useEffectEvent(() => qrRequest.get()?.end(new ScanError('CANCELLED', 'The screen was left')));
  useEffect(() => () => leave(), []);
  // Closing unmounts `Finder`, so a later scan asks for the camera permission afresh.
  if (!request) return null;
  const cancel = () => request.end(new ScanError('CANCELLED', 'The scanner was left'));
  return (
    <Overlay dark label="Scan QR" onClose={cancel}>
      <Finder
        onCode={request.found}
        onFailure={() => request.end(new ScanError('UNAVAILABLE', 'Scanner unavailable'))}
        onClose={cancel}
      />
    </Overlay>
  );
}

interface FinderProps {
  onCode: (code: string) => void;
  onFailure: () => void;
  onClose: () => void;
}

function Finder({ onCode, onFailure, onClose }: FinderProps) {
  const t = useT();
  const { top, bottom } = useInsets();
  // Undefined until the permission is answered: the hint already shows, but neither camera nor
  // frame does. Only `false` brings the text about a refusal.
  const [allowed, setAllowed] = useState<boolean>();
  useEffect(() => {
    // The answer can come after the finder has closed, and is then dropped. A request that fails
    // counts as a refusal.
    let open = true;
    askCameraPermission().then(
      (answer) => open && setAllowed(answer),
      () => open && setAllowed(false),
    );
    return () => {
      open = false;
    };
  }, []);
  return (
    <View style={[styles.window, { paddingTop: top, paddingBottom: bottom }]}>
      {allowed && <QrCamera style={StyleSheet.absoluteFill} onCode={onCode} onFailure={onFailure} />}
      <View style={styles.bar}>
        <IconButton glyph={UI_GLYPHS.close} label="Close" color={TONES.white} onPress={onClose} style={styles.plate} />
      </View>
      <View style={[styles.frame, allowed && styles.shown]} />
      <View style={styles.hint}>
        <Text weight="semibold" tone="white" style={styles.text}>
          {t(allowed === false ? 'The camera permission was refused.' : 'Hold the QR code in the frame')}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1, alignItems: 'center', justifyContent: 'space-between', backgroundColor: '#000000' },
  bar: { alignSelf: 'stretch', alignItems: 'flex-end', padding: 8 },
  frame: { width: 240, height: 240, borderRadius: 24 },
  shown: { borderWidth: 4, borderColor: '#ffffffcc' },
  hint: { margin: 24, borderRadius: 12, paddingHorizontal: 16, paddingVertical: 10, backgroundColor: '#000000aa' },
  plate: { backgroundColor: '#000000aa' },
  text: { textAlign: 'center' },
});
