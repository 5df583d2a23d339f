import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Fact, fmtAmount, fmtDay, Panel, Pill, Text, TONES } from '@/kit';

import type { CyclicSetting } from '../api/products';
import { periodLabel } from './rules';

/** What one device costs its owner, and how often. */
export function DeviceCard({ device, currency }: { device: CyclicSetting; currency: string }) {
  const t = useT();
  const { id, tag, model, camera, actived, connected, last_connect } = device;
  const { dcreated, subscription_price: price, bill_period, article_price, last_bill } = device;
  const seen = last_connect ? ` · ${t('Seen')} ${fmtDay(last_connect)}` : '';
  return (
    <Panel style={styles.card}>
      <View style={styles.head}>
        <View style={styles.name}>
          <Text numberOfLines={2} weight="bold" style={styles.tag}>
            {tag || `#${id}`}
          </Text>
          {camera && (
            <View>
              <Fact glyph="video" label="Camera" />
            </View>
          )}
          {!actived && <Pill title={t('Disabled')} color={TONES.gray} />}
        </View>
        {price > 0 ? (
          <Text weight="bold">{fmtAmount(price, { unit: currency })}</Text>
        ) : (
          <Text variant="caption" tone="quiet">
            {t('No subscription')}
          </Text>
        )}
      </View>
      {model.trim() ? (
        <Text numberOfLines={1} variant="caption" tone="quiet">
          {model}
        </Text>
      ) : null}
      <Fact
        glyph="signal"
        text={`${t(connected ? 'Online' : 'Offline')}${seen}`}
        color={connected ? TONES.darkGreen : undefined}
      />
      <View style={styles.billing}>
        <Pill title={periodLabel(bill_period, t)} color={bill_period > 0 ? TONES.blue : TONES.gray} />
        {dcreated ? <Fact text={`${t('Installed')}: ${fmtDay(dcreated)}`} /> : null}
        {article_price > 0 && <Fact text={`${t('Article')}: ${fmtAmount(article_price, { unit: currency })}`} />}
        <Fact text={`${t('Last billing')}: ${fmtDay(last_bill)}`} />
      </View>
    </Panel>
  );
}

const styles = StyleSheet.create({
  card: { padding: 12, gap: 6 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', gap: 8 },
  tag: { flexShrink: 1 },
  billing: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12, rowGap: 4 },
});
