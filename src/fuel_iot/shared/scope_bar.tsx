import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import { Chevron, PickerSheet, Text, useTones, type PickerOption } from '@/kit';

import { listScopeClients, scopeClients, type IotClient } from '../api/clients';
import { setIotScope, useIotScope, type IotClientScope } from '../api/scope';
import { IOT_ACCENT, IOT_GLYPHS } from '../kit';

interface IotScopeBarProps {
  /** Goes ahead of a change of client, such as the question whether to leave a form. */
  before?: (change: () => void) => void;
  /** For pages where it only has to say that these are not the account's own figures. */
  onlyClients?: boolean;
}

/** Whom the screen works for, for those who have clients or have chosen one. */
export function IotScopeBar({ before = (change) => change(), onlyClients }: IotScopeBarProps) {
  const t = useT();
  const { colors } = useTones();
  const scope = useIotScope();
  const isLeftOut = onlyClients && !scope?.id;
  const { retry } = useChoices(listScopeClients, isLeftOut ? null : 'clients');
  const clients = useStore(scopeClients);
  const [isOpen, setOpen] = useState(false);
  if (!scope || isLeftOut || (!scope.id && !clients.length)) return null;

  const label = scope.id ? nameOf(scope, clients) : t('My account');
  const options: PickerOption<number>[] = [
    { value: 0, label: 'My account' },
    ...clients.map(({ userid, client }) => ({ value: userid, name: client || `#${userid}` })),
  ];
  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${t('Working on')}: ${label}`}
        onPress={() => {
          retry();
          setOpen(true);
        }}
        style={({ pressed }) => [
          styles.bar,
          { backgroundColor: colors.surface, borderBottomColor: colors.divider },
          { borderLeftColor: scope.id ? IOT_ACCENT : 'transparent' },
          pressed && { backgroundColor: colors.surfaceSecondary },
        ]}
      >
        <WorkingOn name={label} isClient={scope.id > 0} />
        <Chevron dir="down" size={13} />
      </Pressable>
      <PickerSheet
        visible={isOpen}
        title={t('Working on')}
        options={options}
        value={scope.id}
        onSelect={(id) =>
          before(() => setIotScope({ id, name: clients.find(({ userid }) => userid === id)?.client ?? '' }))
        }
        onClose={() => setOpen(false)}
        searchable
        accent={IOT_ACCENT}
      />
    </>
  );
}

/** Names the client whose vehicle or accessory a page is about: another one doesn't have it. */
export function IotClientLine({ userid }: { userid?: number }) {
  const { colors } = useTones();
  const scope = useIotScope();
  const client = userid ? { id: userid, name: '' } : scope;
  useChoices(listScopeClients, client?.id && !client.name ? 'clients' : null);
  const clients = useStore(scopeClients);
  if (!client?.id) return null;
  return (
    <View
      style={[
        styles.bar,
        { backgroundColor: colors.surface, borderBottomColor: colors.divider, borderLeftColor: IOT_ACCENT },
      ]}
    >
      <WorkingOn name={nameOf(client, clients)} isClient />
    </View>
  );
}

const nameOf = ({ id, name }: IotClientScope, clients: readonly IotClient[]) =>
  clients.find(({ userid }) => userid === id)?.client || name || `#${id}`;

function WorkingOn({ name, isClient }: { name: string; isClient: boolean }) {
  const t = useT();
  const { colors, tint, quiet } = useTones(IOT_ACCENT);
  return (
    <>
      <Icon glyph={IOT_GLYPHS.client} size={15} color={isClient ? tint : colors.textTertiary} />
      <Text variant="caption" color={quiet}>
        {t('Working on')}
      </Text>
      <Text numberOfLines={1} variant="small" weight="bold" style={styles.name}>
        {name}
      </Text>
    </>
  );
}

/** For catalogues, which the server keeps for the signed-in account whatever client is chosen. */
export function IotScopeIgnoredNote() {
  const t = useT();
  const { colors } = useTones();
  if (!useIotScope()?.id) return null;
  return (
    <View style={[styles.note, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <Text variant="caption" tone="quiet">
        {t('These catalogues stay on your own account: the server does not scope them to a client.')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 13,
    borderLeftWidth: 3,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  name: { flex: 1, minWidth: 0 },
  note: { paddingHorizontal: 16, paddingVertical: 8, borderBottomWidth: StyleSheet.hairlineWidth },
});
