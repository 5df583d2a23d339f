/*
 * Shows how much of the SMS allowance is used, and holds the rule for when it is exhausted, which
 * useSms shares to bar the sending.
 */
import { View } from 'react-native';

import { useT } from '@/core/i18n';
import { Block, InfoRow, Text, TONES } from '@/kit';

import type { SmsQuota } from '../../api/sms';
import { MSG_COLORS, MSG_GLYPHS } from '../../kit';

/**
 * Also the explanation for a _NO_CREDIT_ refusal in useSms.
 */
export const NO_CREDIT = 'The allowance is reached: the server will refuse with _NO_CREDIT_. Ask for it to be raised.';

/** An allowance of 0 is none that could be used up. */
export const isExhausted = ({ cur, max }: SmsQuota) => max > 0 && cur >= max;

export function Allowance({ quota }: { quota: SmsQuota }) {
  const t = useT();
  // At 500 of 500 the pill is red and the reason follows; 499 of 500 and 0 of 0 show as available.
  const exhausted = isExhausted(quota);
  return (
    <Block
      title={t('SMS credit')}
      sign={{ glyph: MSG_GLYPHS.sendsms, color: MSG_COLORS.sendsms }}
      pill={exhausted ? { title: t('Exhausted'), color: TONES.red } : { title: t('Available'), color: TONES.green }}
    >
      <View>
        <InfoRow label="Used" value={quota.cur} />
        <InfoRow label="Allowance" value={quota.max} />
      </View>
      {exhausted && (
        <Text variant="caption" tone="error">
          {t(NO_CREDIT)}
        </Text>
      )}
    </Block>
  );
}
