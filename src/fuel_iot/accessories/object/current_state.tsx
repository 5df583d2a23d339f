/*
 * Lists the accessory's present values and, on a simulated one, lets each be forced to another.
 * `stateValues` combines the instance's state with the loaded affordances. Pressing a row keeps
 * its value in `opened`, whose `params` shape the form and whose `id` tells `object.force` what to
 * set.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Block, InfoRow, Text, UI_GLYPHS, useTones } from '@/kit';

import type { IotInstance } from '../../api/accessories';
import { stateValues, type StateValue } from '../state_values';
import { ParamForm } from './param_form';
import type { IotObject } from './use_object';

interface CurrentStateProps {
  instance: IotInstance;
  object: IotObject;
}

/** The accessory's values. Those of a simulated one can be changed. */
export function CurrentState({ instance, object }: CurrentStateProps) {
  const t = useT();
  // Holds the value as it was when pressed; a refresh behind the form does not change it.
  const [opened, setOpened] = useState<StateValue>();
  // A late answer must not close the form that was opened since.
  const close = () => setOpened((last) => (last === opened ? undefined : last));
  // The affordances are a load of their own. Until they are there, the values are worked out with
  // an empty list instead of waiting.
  const values = stateValues(instance.state, object.affordances.data ?? []);
  // Without values the whole block goes, title included. It has to come after the hooks above,
  // which must run on each render.
  if (!values.length) return null;
  // In `onSend`, `values` is what was typed, not the list above. It is looked up by the opened
  // value's id, with an empty text if there is no such entry.
  return (
    <Block title={t('Current state')}>
      <View>
        {values.map((value) =>
          instance.simulated ? (
            <Changeable key={value.id} value={value} onPress={() => setOpened(value)} />
          ) : (
            <InfoRow key={value.id} name={t(value.label)} value={value.shown} />
          ),
        )}
      </View>
      {instance.simulated && (
        <Text variant="caption" tone="quiet">
          {t('Tap a property to force its value on the simulator.')}
        </Text>
      )}
      {opened && (
        <ParamForm
          title={t(opened.label)}
          subtitle={t('Simulator')}
          params={opened.params}
          submit="Apply"
          busy={object.busy}
          onSend={(values) => object.force(opened.id, values[opened.id] ?? '', close)}
          onClose={close}
        />
      )}
    </Block>
  );
}

/**
 * The label for screen readers joins name and value, as in "Level: 40", so that the button says
 * what it would change.
 */
function Changeable({ value: { label, shown }, onPress }: { value: StateValue; onPress: () => void }) {
  const t = useT();
  const { tint } = useTones();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${t(label)}: ${shown}`}
      onPress={onPress}
      style={({ pressed }) => pressed && styles.pressed}
    >
      <InfoRow
        name={t(label)}
        value={
          <View style={styles.value}>
            <Text numberOfLines={2} variant="caption" weight="semibold" style={styles.text}>
              {shown}
            </Text>
            <Icon glyph={UI_GLYPHS.edit} size={13} color={tint} />
          </View>
        }
      />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.6 },
  value: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 28 },
  // A browser would make it as wide as its longest word.
  text: { flexShrink: 1, minWidth: 0, textAlign: 'right' },
});
