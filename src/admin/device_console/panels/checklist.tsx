import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { useEachSecond } from '@/core/time/each_second';
import { Block, CheckBox, Look, Pill, Text } from '@/kit';

import { ageOf, type LiveState } from '../live_state';
import { DK } from '../palette';

/** A position older than this, in seconds, says nothing of the installation. */
const RECENT = 300;

/** What an installer tries by hand. Some of it the tracker reports by itself. */
const MANUAL = {
  acc: 'Ignition (ACC) detected',
  eng: 'Engine signal detected',
  cut: 'Engine cut tested',
  buz: 'Buzzer tested',
  sos: 'SOS button tested',
  lock: 'Central lock tested',
} as const;

/** What must work before the installer leaves. */
export function Checklist({ isOnline, live = {} }: { isOnline: boolean; live?: LiveState }) {
  const t = useT();
  const [ticked, setTicked] = useState<readonly string[]>([]);
  const hasPosition = useEachSecond(() => (ageOf(live) ?? RECENT) < RECENT);
  const { sat = 0, gprs = 0, acc, eng } = live;
  const reported = [acc === 1 && 'acc', eng === 1 && 'eng'];
  // Not by what the box shows: a tick beside the tracker's own report must outlast that.
  const toggle = (name: string) =>
    setTicked((before) => (before.includes(name) ? before.filter((one) => one !== name) : [...before, name]));
  return (
    <Block title={t('Installation checklist')} sign={{ glyph: 'checklistclipboardfilenotebook', color: DK.border }}>
      <Look value={{ accent: DK.green }}>
        <View>
          <Automatic label="Device online" checked={isOnline} />
          <Automatic label="Position received" checked={hasPosition} />
          <Automatic label="GPS fix" checked={sat > 0} />
          <Automatic label="GSM signal" checked={gprs > 0} />
          {Object.entries(MANUAL).map(([name, label]) => (
            <CheckBox
              key={name}
              title={t(label)}
              value={ticked.includes(name) || reported.includes(name as 'acc')}
              onChange={() => toggle(name)}
            />
          ))}
        </View>
      </Look>
    </Block>
  );
}

function Automatic({ label, checked }: { label: TextKey; checked: boolean }) {
  const t = useT();
  return (
    <View accessible role="checkbox" aria-checked={checked} aria-disabled style={styles.row}>
      <Icon
        glyph={checked ? 'checkmark-circle' : 'cancel-circle'}
        size={24}
        color={checked ? DK.green : DK.red}
        style={styles.mark}
      />
      <Text style={styles.label}>{t(label)}</Text>
      <View>
        <Pill title="AUTO" color={DK.dim} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48 },
  mark: { width: 24 },
  label: { flex: 1 },
});
