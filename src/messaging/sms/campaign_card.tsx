import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Button, Fact, fmtDateTime, RateBar, RecordCard, TONES, UI_GLYPHS } from '@/kit';

import type { CampaignAction, SmsCampaign } from '../api/sms';
import { ACTIONS, progressOf, stateOf } from './campaign_states';

interface CampaignCardProps {
  campaign: SmsCampaign;
  /** An action is under way. */
  busy: boolean;
  /** None while nobody knows what its buttons would do. */
  onAction?: (action: CampaignAction) => void;
}

export function CampaignCard({ campaign, busy, onAction }: CampaignCardProps) {
  const t = useT();
  const { name, status, template, scheduledAt, recipients } = campaign;
  const { color, actions } = stateOf(campaign);
  return (
    <RecordCard
      title={name}
      pill={{ title: t(status).toUpperCase(), color }}
      foot={
        actions.length > 0 && (
          <View style={styles.actions}>
            {busy ? (
              <ActivityIndicator accessibilityLabel={t('Loading')} color={color} style={styles.busy} />
            ) : (
              onAction &&
              actions.map((action) => <ActionButton key={action} action={action} onPress={() => onAction(action)} />)
            )}
          </View>
        )
      }
    >
      {template ? <Fact glyph="document1" label="Template" text={template} /> : null}
      {scheduledAt ? <Fact glyph="clock" label="Planned start" text={fmtDateTime(scheduledAt)} /> : null}
      {recipients > 0 && <Progress campaign={campaign} color={color} />}
    </RecordCard>
  );
}

function Progress({ campaign, color }: { campaign: SmsCampaign; color: string }) {
  const t = useT();
  const { recipients, delivered, failed } = campaign;
  const { done, percent } = progressOf(campaign);
  return (
    <>
      <RateBar label="sent" rate={percent} color={color} height={5} />
      <View style={styles.counts}>
        <Fact text={`${done}/${recipients} ${t('sent')}`} />
        {delivered > 0 && (
          <Fact glyph={UI_GLYPHS.check} label="Delivered" text={delivered} color={TONES.darkGreen} bold />
        )}
        {failed > 0 && <Fact glyph={UI_GLYPHS.close} label="Failed" text={failed} color={TONES.darkRed} bold />}
      </View>
    </>
  );
}

function ActionButton({ action, onPress }: { action: CampaignAction; onPress: () => void }) {
  const t = useT();
  const { label, color, glyph } = ACTIONS[action];
  const icon = glyph && <Icon glyph={glyph} size={13} color={TONES.white} />;
  return <Button title={t(label)} size="sm" accent={color} icon={icon} onPress={onPress} />;
}

const styles = StyleSheet.create({
  counts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 14, rowGap: 4 },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    gap: 12,
    minHeight: 36,
    paddingHorizontal: 12,
    paddingBottom: 12,
  },
  busy: { marginHorizontal: 16 },
});
