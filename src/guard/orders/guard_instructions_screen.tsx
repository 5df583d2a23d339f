/*
 * Lists the post orders with the unread ones on top, and opens one at a time to be read and
 * confirmed. The screen holds the id of the open order and gives each card its part of that as
 * `isOpen`. Confirming opens the next unread order and hands the confirmed one to the engine,
 * whose state then brings the new list.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useLateTaps } from '@/core/state/late_taps';
import { CardText, Pill, Screen, Text } from '@/kit';

import type { GuardInstruction } from '../api/records';
import { acknowledgeInstruction } from '../engine/orders';
import { getGuardState, useGuard } from '../engine/state';
import { dateTimeLabel, PV_OK, PV_WARN } from '../kit';
import { BigButton } from '../shared/big_button';
import { Card } from '../shared/card';
import { SyncPill } from '../shared/sync_pill';
import { nextUnread, unreadFirst } from './reading';

/** The standing orders of the guard's sites, each to be confirmed once it has been read. */
export function GuardInstructionsScreen() {
  const t = useT();
  const { instructions } = useGuard();
  // Chosen once, when the screen is first shown, so a refresh of the orders does not change which
  // one is open.
  const [open, setOpen] = useState(() => nextUnread(getGuardState().instructions));

  // The next order opens with its button where the last one's was.
  const tap = useLateTaps();
  // `instructions` is the list of the last render, where this order is still unread, so its id is
  // passed to be skipped. With A and C unread, confirming A opens C; confirming the last one gives
  // undefined and closes all.
  const confirm = (order: GuardInstruction) => {
    setOpen(nextUnread(instructions, order.id));
    void acknowledgeInstruction(order);
  };

  // Only confirming goes through `tap`; opening and closing a card answers at once. Pressing the
  // open card sets undefined, which closes it.
  return (
    <Screen title={t('Post orders')} actions={<SyncPill />}>
      {instructions.length === 0 && (
        <Card>
          <Text tone="quiet">{t('No post orders.')}</Text>
        </Card>
      )}
      {unreadFirst(instructions).map((order) => (
        <Order
          key={order.id}
          order={order}
          isOpen={order.id === open}
          onToggle={() => setOpen(order.id === open ? undefined : order.id)}
          onConfirm={() => tap(() => confirm(order))}
        />
      ))}
    </Screen>
  );
}

interface OrderProps {
  order: GuardInstruction;
  isOpen: boolean;
  onToggle: () => void;
  onConfirm: () => void;
}

function Order({ order, isOpen, onToggle, onConfirm }: OrderProps) {
  const t = useT();
  const { title, body, site, version, updated_at, acknowledged } = order;
  // A read order can be opened again but has no button then. A closed card cuts its title to two
  // lines, and `undefined` lifts that limit.
  return (
    <Card
      accent={acknowledged ? undefined : PV_WARN}
      onPress={onToggle}
      expanded={isOpen}
      foot={
        isOpen && (
          <>
            <Text selectable variant="large">
              {body}
            </Text>
            {!acknowledged && <BigButton label={t('I have read and understood')} onPress={onConfirm} />}
          </>
        )
      }
    >
      <View style={styles.head}>
        <Text numberOfLines={isOpen ? undefined : 2} variant="title" weight="bold" style={styles.title}>
          {title}
        </Text>
        {acknowledged ? <Pill title={t('Read')} color={PV_OK} /> : <Pill title={t('To read')} color={PV_WARN} />}
      </View>
      <CardText lines={2}>{`${site?.name ?? t('All sites')} · v${version} · ${dateTimeLabel(updated_at)}`}</CardText>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: 10 },
  title: { flex: 1 },
});
