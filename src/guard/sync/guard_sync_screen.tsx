/*
 * Lists what the server refused and what still waits, below a card that sums up the delivery and
 * can start a synchronisation. Everything is read from the guard's state, and `deliverySummary`
 * serves both the lists and the card, so the two agree. The buttons only call the engine; the rows
 * change when the state does.
 */
import { StyleSheet, View } from 'react-native';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT, type TextKey } from '@/core/i18n';
import { SESSION_ENDED } from '@/core/server/replies';
import { table } from '@/core/text/table';
import { Button, CardHead, CardText, List, Screen, SectionTitle, Text, useTones } from '@/kit';

import { retryOutboxItem } from '../engine/orders';
import type { OutboxItem } from '../engine/outbox';
import { useGuard } from '../engine/state';
import { syncAtOnce } from '../engine/sync';
import { dateTimeLabel, PV_DANGER, PV_GLYPHS, PV_WARN } from '../kit';
import { BigButton } from '../shared/big_button';
import { Card } from '../shared/card';
import { deliverySummary, kindLabel, minutesOff } from './delivery_summary';
import { itemName } from './item_name';

/** What the phone still has to deliver, and what the server has refused. */
export function GuardSyncScreen() {
  const t = useT();
  const guard = useGuard();
  const { outbox, online } = guard;
  // Both lists are filled offline as well; only the summary's number drops to 0 then.
  const { pending, refused } = deliverySummary({ outbox, online });
  // Titles and items form one flat array for the list, refused ones first. A title appears only
  // when its group has items, and each element needs a key because `keyOf` reads it.
  const rows = [
    ...(refused.length ? [<SectionTitle key="refused" title={t('Refused by the server')} />] : []),
    ...refused.map((item) => <RefusedItem key={item.id} item={item} name={itemName(item, guard)} />),
    ...(pending.length ? [<SectionTitle key="pending" title={t('Waiting to be sent')} />] : []),
    ...pending.map((item) => <PendingItem key={item.id} item={item} name={itemName(item, guard)} />),
  ];
  return (
    <Screen title={t('Synchronisation')} scroll={false}>
      <List
        data={rows}
        keyOf={(row) => row.key!}
        renderItem={(row) => <View style={styles.row}>{row}</View>}
        header={
          <View style={styles.header}>
            <Summary />
          </View>
        }
      />
    </Screen>
  );
}

/**
 * The answer to any failure code that `REASONS` does not list.
 */
const NOT_TAKEN = 'The server does not take it at the moment. The phone keeps trying.';

/** Why something has not arrived, by the failure's code. */
const REASONS = table<TextKey>({
  NETWORK: 'No connection to the server',
  [SESSION_ENDED]: 'Your session has ended. Sign in again and it will be sent.',
});

function Summary() {
  const t = useT();
  const { toast } = useAppAlert();
  const { ink } = useTones();
  // What is left in `delivery` includes the `outbox` and `online` that `deliverySummary` needs.
  const { syncing, lastSyncAt, clockSkewMs, isStorageFull, ...delivery } = useGuard();
  // With two pending and one refused while online, this gives the danger colour but "2 to send":
  // the colour tells of the refusal, the number of what waits.
  const { color, count, says, pending } = deliverySummary(delivery);
  const off = minutesOff(clockSkewMs);
  const sync = async () => {
    // Resolves to a failed item or to nothing. Its code picks the toast's text, and a missing code
    // becomes an empty key.
    const failed = await syncAtOnce();
    if (failed) toast(t(REASONS[failed.lastCode ?? ''] ?? NOT_TAKEN), { type: 'error' });
  };
  return (
    <Card accent={color}>
      <Text accessibilityLiveRegion="polite" variant="headline" weight="heavy">
        {count ? `${count} ${t(says)}` : t(says)}
      </Text>
      <Text variant="small" tone="quiet">{`${t('Last synchronisation')} : ${dateTimeLabel(lastSyncAt)}`}</Text>
      {isStorageFull && pending.length > 0 && (
        <Text weight="bold" color={ink(PV_DANGER)}>
          {t('The phone could not save your latest entries. Keep the application open until they are sent.')}
        </Text>
      )}
      {off > 0 && (
        <Text weight="bold" color={ink(PV_WARN)}>
          {`${t('Phone clock is off by')} ${off} min`}
        </Text>
      )}
      <BigButton label={t('Synchronise now')} glyph={PV_GLYPHS.sync} loading={syncing} onPress={() => void sync()} />
    </Card>
  );
}

interface ItemProps {
  item: OutboxItem;
  name?: string;
}

/**
 * Shows the failure's code as it stands, or "ERROR" for lack of one, so that the guard can quote
 * it. Retrying hands only the item's id to the engine.
 */
function RefusedItem({ item, name }: ItemProps) {
  const t = useT();
  const { id, kind, lastCode, lastError, createdAt } = item;
  return (
    <Card accent={PV_DANGER}>
      <CardHead title={t(kindLabel(kind))} subtitle={name} pill={{ title: lastCode || 'ERROR', color: PV_DANGER }} />
      <CardText lines={1}>{dateTimeLabel(createdAt)}</CardText>
      {lastError ? <Text variant="small">{t(lastError)}</Text> : null}
      <View style={styles.retry}>
        <Button title={t('Retry')} variant="ghost" onPress={() => void retryOutboxItem(id)} />
      </View>
    </Card>
  );
}

/**
 * Has no retry button of its own. The pill with the number of attempts appears from the first one
 * on, so an item not yet tried looks plain.
 */
function PendingItem({ item, name }: ItemProps) {
  const t = useT();
  const { kind, attempts, lastCode, lastError, createdAt } = item;
  // A known code gives a text of ours and goes before the stored error. With neither, the line is
  // left out.
  const why = REASONS[lastCode ?? ''] ?? lastError;
  return (
    <Card>
      <CardHead
        title={t(kindLabel(kind))}
        subtitle={name}
        pill={attempts > 0 ? { title: `${attempts} ${t('attempts')}`, color: PV_WARN } : undefined}
      />
      <CardText lines={1}>{dateTimeLabel(createdAt)}</CardText>
      {why ? <CardText lines={2}>{t(why)}</CardText> : null}
    </Card>
  );
}

const styles = StyleSheet.create({
  header: { padding: 16, paddingBottom: 4 },
  row: { paddingHorizontal: 16, paddingVertical: 5 },
  retry: { alignItems: 'flex-end' },
});
