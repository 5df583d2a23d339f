import { useEffect } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { showNotice } from '../dialogs/toast';
import { useT } from '../i18n';
import { useInView } from '../navigation/in_view';
import { onAccountChange } from '../server/credentials';
import { Icon } from '../theme/icon';
import { TEXT_SIZES } from '../theme/text_sizes';
import { TONES } from '../theme/tones';

const SHOWN_FOR = 10_000;
/** Alarms may come by the dozen: once it has gone, those of the next half minute come together. */
const QUIET_FOR = 30_000;
const MOST = 3;

/** Newest first. */
let alarms: readonly string[] = [];
let isShown = false;
let quietUntil = 0;
let later: ReturnType<typeof setTimeout> | undefined;

/** Tells an alarm within the application, for browsers that show no notifications. */
export function tellAlarm(alarm: string, open: () => void) {
  alarms = [alarm, ...alarms].slice(0, MOST);
  const show = () => {
    isShown = true;
    showNotice(<AlarmNotice alarms={alarms} onOpen={open} />);
  };
  clearTimeout(later);
  if (isShown) show();
  else later = setTimeout(show, quietUntil - performance.now());
}

function close() {
  clearTimeout(later);
  alarms = [];
  isShown = false;
  quietUntil = performance.now() + QUIET_FOR;
  showNotice(null);
}

onAccountChange(() => {
  close();
  quietUntil = 0;
});

function AlarmNotice({ alarms: told, onOpen }: { alarms: readonly string[]; onOpen: () => void }) {
  const t = useT();
  const inView = useInView();
  useEffect(() => {
    if (!inView) return;
    const timer = setTimeout(close, SHOWN_FOR);
    return () => clearTimeout(timer);
  }, [inView, told]);

  const open = () => {
    close();
    onOpen();
  };
  return (
    <View role="alert" accessibilityLiveRegion="assertive" style={styles.notice}>
      <Pressable accessibilityRole="button" onPress={open} style={styles.alarms}>
        {told.map((alarm, index) => (
          <Text key={index} numberOfLines={told.length > 1 ? 1 : 2} style={styles.text}>
            {alarm}
          </Text>
        ))}
      </Pressable>
      <Pressable accessibilityRole="button" accessibilityLabel={t('Close')} onPress={close} style={styles.close}>
        <Icon name="cross" size={16} color={TONES.white} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  // Below the header: the way back stays free.
  notice: {
    position: 'absolute',
    top: 64,
    left: 8,
    right: 8,
    maxWidth: 640,
    marginHorizontal: 'auto',
    flexDirection: 'row',
    borderRadius: 10,
    elevation: 6,
    boxShadow: '0 4px 12px rgba(0,0,0,0.25)',
    backgroundColor: TONES.darkRed,
  },
  alarms: { flex: 1, gap: 4, paddingLeft: 16, paddingVertical: 12 },
  text: { color: TONES.white, fontSize: TEXT_SIZES.body, fontWeight: '500' },
  close: { width: 48, minHeight: 48, alignItems: 'center', justifyContent: 'center' },
});
