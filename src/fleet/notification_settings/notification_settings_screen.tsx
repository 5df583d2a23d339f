import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useSmallT, useT } from '@/core/i18n';
import { ALL_ALARM_TYPES, CATEGORY_LABELS, type AlarmCategory } from '@/core/notifications/alarm_types';
import { LOG_IN_AGAIN } from '@/core/server/replies';
import { useAuth } from '@/core/session/session';
import { agreeToEffects } from '@/core/state/effects';
import { useStore } from '@/core/state/store';
import { useWrite } from '@/core/state/write';
import { Button, Failed, Loading, OldNotice, Screen, Text, useTones } from '@/kit';

import { hasEveryType } from '../alerts/alarm_list';
import { alarmChoiceOf, type AlarmChoice } from './alarm_choice';
import { CategorySection } from './category_section';
import { PushTestCard } from './push_test_card';

const SECTIONS = (Object.keys(CATEGORY_LABELS) as AlarmCategory[])
  .map((category) => ({ category, types: ALL_ALARM_TYPES.filter((type) => type.category === category) }))
  .filter(({ types }) => types.length > 0);

/** Which types of alarm raise a notification. */
export function NotificationSettingsScreen() {
  const accountId = useAuth().user?.accid;
  return accountId ? <Settings key={accountId} accountId={accountId} /> : <Loading />;
}

function Settings({ accountId }: { accountId: number }) {
  const t = useT();
  const [choice] = useState(() => alarmChoiceOf(accountId));
  const { enabled, saving, failed } = useStore(choice.state);

  useEffect(() => {
    void choice.open();
    return () => choice.close();
  }, [choice]);

  if (!enabled) {
    return (
      <Screen scroll={false}>
        {failed === 'ended' ? (
          <Failed text={t(LOG_IN_AGAIN)} />
        ) : failed ? (
          <Failed text={t('Cannot contact server.')} onRetry={() => void choice.open()} />
        ) : (
          <Loading />
        )}
      </Screen>
    );
  }
  const problem =
    failed === 'ended' ? (
      <OldNotice text={t(LOG_IN_AGAIN)} />
    ) : failed === 'read' ? (
      <OldNotice onRetry={() => void choice.open()} />
    ) : failed ? (
      <OldNotice
        text={t(failed === 'save' ? 'Could not save' : 'Cannot contact server.')}
        onRetry={() => void choice.save()}
      />
    ) : undefined;
  return (
    <Screen footer={problem ?? (saving ? <Saving /> : undefined)}>
      <Summary enabled={enabled} choice={choice} />
      {SECTIONS.map(({ category, types }) => (
        <CategorySection key={category} category={category} types={types} enabled={enabled} choice={choice} />
      ))}
      <PushTestCard />
    </Screen>
  );
}

interface SummaryProps {
  enabled: ReadonlySet<number>;
  choice: AlarmChoice;
}

function Summary({ enabled, choice }: SummaryProps) {
  const t = useT();
  const small = useSmallT();
  const { write } = useWrite();
  const { colors } = useTones();
  const all = hasEveryType(enabled);
  const disableAll = () =>
    write(async (agree) => {
      const text = t('Nobody in this account will be notified of any alarm any more, not even of an SOS.');
      const question = { title: t('Disable all'), text, accept: t('Disable all') };
      const active = { says: t('Active alerts'), names: [String(enabled.size)] };
      // Codes that this application does not know go with the others.
      choice.disable([...enabled], await agreeToEffects(agree, question, [active]));
    });
  return (
    <View style={[styles.card, { backgroundColor: colors.card }]}>
      <View style={styles.texts}>
        <Text variant="title" weight="heavy">
          {t('Notifications')}
        </Text>
        <Text variant="small" tone="quiet">
          {`${enabled.size}/${ALL_ALARM_TYPES.length} ${small('Active alerts')}`}
        </Text>
        <Text variant="small" tone="quiet">
          {t('For everybody in this account')}
        </Text>
      </View>
      <Button
        title={all ? t('Disable all') : t('Enable all')}
        variant="secondary"
        onPress={() => (all ? disableAll() : choice.enable(ALL_ALARM_TYPES.map(({ code }) => code)))}
      />
    </View>
  );
}

function Saving() {
  const t = useT();
  const { colors, tint } = useTones();
  return (
    <View accessibilityLiveRegion="polite" style={[styles.saving, { backgroundColor: colors.surface }]}>
      <ActivityIndicator aria-hidden size="small" color={tint} />
      <Text tone="quiet">{t('Saving...')}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 10, padding: 14, borderRadius: 14 },
  texts: { flexGrow: 1, flexShrink: 1, flexBasis: 170, gap: 2 },
  saving: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, minHeight: 48 },
});
