/*
 * Draws one refill script as a card: name, carrier and period, the amounts, a row of pills and the
 * USSD template. It holds no state; what a press or a delete does comes from the caller. Streaming
 * and boost go through the shared script rules rather than the raw fields, so the pills agree with
 * the counts on the list screen.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { CardText, fmtAmount, Pill, Pills, Text, TONES } from '@/kit';
import { DELETE } from '@/kit/lists/swipe_row';
import { SwipeCard } from '@/kit/records/swipe_card';

import { AIRTIME_PERIODS, scriptAllowsBoost, scriptAllowsStream, type AirtimeScript } from '../../api/airtime/scripts';
import { AIRTIME } from '../../kit';
import { SCRIPT_COLOR, SCRIPT_GLYPH } from '../look';

interface ScriptCardProps {
  script: AirtimeScript;
  /** Left out for who may only read. */
  onPress?: () => void;
  /**
   * Without it the card gets an empty list of actions.
   */
  onDelete?: () => void;
}

export function ScriptCard({ script, onPress, onDelete }: ScriptCardProps) {
  const t = useT();
  const { id, script_name, carrier_code, periodic, amount, adjust, volume, ussd_tmpl } = script;
  // An id outside 0 to 3 falls back to the first period, so a periodic of 9 reads as Manual.
  const period = AIRTIME_PERIODS.find((one) => one.id === periodic) ?? AIRTIME_PERIODS[0];
  // A boost script brings the streaming right, so booster_script_id 4 with do_stream off still
  // gives both pills. Conditions that fail leave false in the array; filtering them out makes the
  // length below a real count of pills.
  const pills = [
    script.default_network_script && <Pill key="default" title={t('Default')} color={AIRTIME.accent} filled />,
    scriptAllowsStream(script) && <Pill key="stream" title={t('Streaming')} color={TONES.blue} />,
    scriptAllowsBoost(script) && <Pill key="boost" title={t('Video boost')} color={TONES.darkGreen} filled />,
    script.carrier_auto_renew && <Pill key="renew" title={t('Auto renew')} color={SCRIPT_COLOR} />,
    volume !== 0 && <Pill key="volume" title={fmtAmount(volume, { unit: 'Mo' })} color="#6b7280" />,
  ].filter(Boolean);
  return (
    <SwipeCard
      title={script_name || `#${id}`}
      subtitle={`${carrier_code || '—'} · ${t(period.label)}`}
      sign={{ glyph: SCRIPT_GLYPH, color: AIRTIME.accent }}
      marks={
        <View style={styles.amounts}>
          <Text weight="bold">{fmtAmount(amount)}</Text>
          {adjust > 0 && (
            <Text variant="caption" tone="quiet">
              {`+${fmtAmount(adjust)}`}
            </Text>
          )}
        </View>
      }
      onPress={onPress}
      actions={onDelete ? [{ ...DELETE, onPress: onDelete }] : []}
    >
      {pills.length > 0 && <Pills>{pills}</Pills>}
      {ussd_tmpl ? <CardText lines={1}>{ussd_tmpl}</CardText> : null}
    </SwipeCard>
  );
}

const styles = StyleSheet.create({ amounts: { alignItems: 'flex-end' } });
