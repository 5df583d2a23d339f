/*
 * Draws one GPRS device as a card with its state, serial, data usage, marks and the time since it
 * was last heard. The state, battery and usage texts are built by small exported functions, which
 * the detail sheet uses too, so a device is worded alike in both places.
 */
import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { elapsedLabel, Fact, fmtAmount, Pill, Pills, RateBar, RecordCard, Text, TONES, useTones } from '@/kit';

import type { GprsDevice } from '../../api/hotline/gprs';
import { HOTLINE_GLYPHS } from '../../kit';
import { isBatteryLow, usageColor, usedPercent } from '../shared/usage';

/**
 * `linked` alone decides; the age of the last connection plays no part, so a card can say Online
 * beside an old time.
 */
export const stateOf = ({ linked }: GprsDevice): { label: TextKey; color: string } =>
  linked ? { label: 'Online', color: TONES.green } : { label: 'Offline', color: TONES.gray };

/**
 * Doesn't look at the value itself: card and sheet both check that `battv` is above 0 before they
 * show this text.
 */
export const batteryText = ({ battv }: GprsDevice) => fmtAmount(battv, { decimals: 1, unit: 'V' });

/**
 * The numbers are compared with 0 rather than used bare, because `0 && …` yields 0, which React
 * Native can't draw outside a text. A missing serial shows as a dash while a missing type is
 * dropped. The prepaid pill is violet when `has_prepaid` is set and red otherwise.
 */
export function DeviceCard({ device, onPress }: { device: GprsDevice; onPress: () => void }) {
  const t = useT();
  const { error, quiet } = useTones();
  const { tag, cmpname, gprsid, dev_type, gprs_limit, last_connect, update, battv, maintenance, prepaid } = device;
  const { label, color } = stateOf(device);
  return (
    <RecordCard
      title={tag}
      subtitle={cmpname}
      sign={{ glyph: HOTLINE_GLYPHS.link, color }}
      pill={{ title: t(label), color }}
      onPress={onPress}
    >
      <Fact glyph="modem" label="Serial" text={[gprsid || '—', dev_type].filter(Boolean).join(' · ')} />
      {gprs_limit > 0 && <Usage device={device} />}
      {(maintenance || prepaid) && (
        <Pills>
          {maintenance && <Pill title={t('Maintenance')} color={TONES.amber} />}
          {prepaid && <Pill title={t('Prepaid')} color={device.has_prepaid ? '#7c3aed' : '#c0392b'} />}
        </Pills>
      )}
      <View style={styles.line}>
        <Text numberOfLines={1} variant="note" tone="quiet" style={styles.heard}>
          {`GPRS ${elapsedLabel(last_connect)} · GPS ${elapsedLabel(update)}`}
        </Text>
        {battv > 0 && (
          <Text variant="note" weight="semibold" color={isBatteryLow(device) ? error : quiet}>
            {batteryText(device)}
          </Text>
        )}
      </View>
    </RecordCard>
  );
}

/**
 * Mounted when the limit is above 0, so there is something to take a percentage of.
 */
function Usage({ device }: { device: GprsDevice }) {
  const t = useT();
  const { ink } = useTones();
  const percent = usedPercent(device);
  // Taken from the same rounded or unrounded percent that is printed, so bar, colour and text
  // can't disagree.
  const color = usageColor(percent);
  return (
    <View style={styles.usage}>
      <View style={styles.line}>
        <Text variant="note" tone="quiet">
          {t('Data usage')}
        </Text>
        <Text variant="note" weight="semibold" color={ink(color)}>
          {`${usageText(device)} · ${percent}%`}
        </Text>
      </View>
      <RateBar label="Data usage" rate={percent} color={color} height={6} />
    </View>
  );
}

/**
 * The unit stands once, after the limit, as in "12 / 50 Mo". The sheet calls this without checking
 * the limit, so it has to cope with a limit of 0 as well.
 */
export const usageText = ({ gprs_vol, gprs_limit }: GprsDevice) =>
  `${fmtAmount(gprs_vol, { decimals: [0, 1] })} / ${fmtAmount(gprs_limit, { decimals: [0, 1], unit: 'Mo' })}`;

const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 8 },
  heard: { flexShrink: 1 },
  usage: { gap: 4 },
});
