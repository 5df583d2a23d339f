import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Chevron, FormField, InnerText, Text } from '@/kit';
import { About } from '@/kit/buttons/button';

import { hintOf, valueOf, type Capability, type CapabilityParam, type Typed } from '../capabilities';
import { DK } from '../palette';
import { ActionButton, ActionGroup } from './action_button';

interface CommandRowProps {
  command: Capability;
  typed: Typed;
  busy: boolean;
  onType: (param: CapabilityParam, text: string) => void;
  onSend: () => void;
}

/** Sent by a press, or after its parameters, for which it unfolds. */
export function CommandRow({ command, typed, busy, onType, onSend }: CommandRowProps) {
  const t = useT();
  const [open, setOpen] = useState(false);
  const { cmd, description, dangerous, params } = command;
  const hasParams = params.length > 0;
  return (
    <View style={[styles.row, busy && styles.busy]}>
      <Pressable
        accessibilityRole="button"
        aria-expanded={hasParams ? open : undefined}
        onPress={() => (hasParams ? setOpen(!open) : onSend())}
        style={({ pressed }) => [styles.head, pressed && styles.pressed]}
      >
        <View style={[styles.dot, { backgroundColor: dangerous ? DK.red : DK.neon }]} />
        <View style={styles.texts}>
          <Text numberOfLines={1} variant="small" weight="bold">
            {cmd}
            {dangerous && <InnerText color={DK.red}> !</InnerText>}
          </Text>
          {description ? (
            <Text numberOfLines={1} variant="note" tone="quiet">
              {description}
            </Text>
          ) : null}
        </View>
        {hasParams && <Chevron dir={open ? 'up' : 'down'} size={13} />}
      </Pressable>
      {open && (
        <View style={styles.body}>
          {params.map((param) => (
            <View key={param.name} style={styles.param}>
              <Text variant="caption" weight="semibold">
                {`${param.name}${param.required ? ' *' : ''}`}
                <InnerText weight="regular" color={DK.dim}>{` (${param.type})`}</InnerText>
              </Text>
              <FormField
                spoken={param.name}
                value={valueOf(command, param, typed)}
                onChange={(text) => onType(param, text)}
                placeholder={hintOf(param)}
                keyboardType={param.type === 'int' ? 'numeric' : undefined}
              />
            </View>
          ))}
          <About value={cmd}>
            <ActionGroup>
              <ActionButton title={t('Send')} glyph="paperplane" danger={dangerous} onPress={onSend} />
            </ActionGroup>
          </About>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { borderWidth: 1, borderColor: DK.border, borderRadius: 10, backgroundColor: DK.panel2, overflow: 'hidden' },
  busy: { backgroundColor: DK.busy },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48, paddingHorizontal: 12 },
  pressed: { opacity: 0.6 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  texts: { flex: 1, minWidth: 0 },
  body: { padding: 12, paddingTop: 4, gap: 12 },
  param: { gap: 5 },
});
