/*
 * Draws one activity of the list as a pressable card. The classification gives its colour and
 * sign, unread observations give the coloured edge and the badge, and the foot holds age, number
 * of observations and balance. Type, vehicle, action and balance are left out when there is
 * nothing to show.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Badge, CardText, Fact, fmtAmount, Pill, Pills, RecordCard, useTones } from '@/kit';
import { htmlToText } from '@/kit/values/html_text';

import type { OrganizerFeedback } from '../api/activities';
import { daysAgo } from '../shared/ages';
import { classOf } from '../shared/classifications';

export function ActivityCard({ activity, onPress }: { activity: OrganizerFeedback; onPress: () => void }) {
  const t = useT();
  const { fill, quiet, error } = useTones();
  // Only a balance above zero is shown: 0 or a negative one adds nothing to the foot.
  const { client, employee, category, type, vehicle, totalnew, totalflow, elapsdays, balance } = activity;
  const { color, glyph } = classOf(category);
  // Converted before it is tested below, so markup that yields no text does not leave an empty
  // line on the card.
  const action = htmlToText(activity.action);
  return (
    <RecordCard
      title={client || t('No customer')}
      subtitle={employee}
      sign={{ glyph, color }}
      edge={totalnew > 0 ? fill : undefined}
      marks={<Badge count={totalnew} color={fill} />}
      onPress={onPress}
    >
      {type || vehicle ? (
        <Pills>
          {type ? <Pill title={type} color={color} /> : null}
          {vehicle ? <Pill title={vehicle} color={quiet} glyph="road-truck" /> : null}
        </Pills>
      ) : null}
      {action ? <CardText lines={2}>{action}</CardText> : null}
      <View style={styles.foot}>
        <Fact glyph="clock" text={daysAgo(elapsdays, t)} />
        <Fact glyph="bubbles" text={totalflow} label="Observations" />
        {balance > 0 && (
          <View style={styles.balance}>
            <Fact text={fmtAmount(balance)} label="Balance" color={error} bold />
          </View>
        )}
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 14, rowGap: 2 },
  balance: { marginLeft: 'auto' },
});
