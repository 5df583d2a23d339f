/*
 * Shows what an accessory can tell and do, one kind at a time, and sets off its actions and
 * events. A card's button opens `ParamForm`, whose values go to `object.run` or `object.emit`,
 * except that a real action without parameters only asks for a confirmation. Events can be emitted
 * on simulated accessories alone. The loads, the busy flag and the calls come from the shared
 * `object`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { fill, useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Button, Empty, LoadedView, Segments, Text, useTones } from '@/kit';

import type { Affordance, IotInstance } from '../../api/accessories';
import { IOT_COLORS, IOT_GLYPHS } from '../../kit';
import { AffordanceCard } from '../catalog/affordance_card';
import { KINDS, nameOfPart, type Kind } from '../catalog/affordance_text';
import { ParamForm } from './param_form';
import type { IotObject } from './use_object';

/**
 * Both have to be about the same accessory: `instance` decides what is offered, `object` carries
 * it out.
 */
interface CapabilitiesProps {
  instance: IotInstance;
  object: IotObject;
}

/** What the accessory's model can tell and do. */
export function Capabilities({ instance, object }: CapabilitiesProps) {
  const t = useT();
  const [kind, setKind] = useState<Kind>('PROPERTY');
  // Compared by identity in `close`. If A's answer comes when B is already open, the `close` made
  // for A finds B here and leaves it alone.
  const [opened, setOpened] = useState<Affordance>();
  const { data } = object.affordances;
  const { simulated, tag } = instance;
  const isEvent = opened?.kind === 'EVENT';
  // A late answer must not close the form that was opened since.
  const close = () => setOpened((last) => (last === opened ? undefined : last));

  // A simulated action opens the form even without parameters, and so does a real one with two. A
  // real one with none skips the form, so the question below takes the place of the form's warning
  // about real hardware.
  const start = (action: Affordance) => {
    if (simulated || action.params.length) return setOpened(action);
    const text = `${nameOfPart(action)}\n\n${fill(t('The command is sent to the tracker of {0}.'), tag)}`;
    object.run(action, {}, { ask: { title: t('Run the action'), text, accept: t('Run'), danger: true } });
  };

  // The counts come from all the data and the cards from the chosen kind, so switching does not
  // change the numbers. Before the load a count is a dash; afterwards a kind without entries shows
  // 0, since `??` replaces only null and undefined.
  return (
    <>
      <Segments
        options={KINDS.map((one) => ({
          value: one.kind,
          // In some languages there is no room for the count beside the name.
          name: `${t(one.label)}\n${data?.filter((each) => each.kind === one.kind).length ?? '—'}`,
        }))}
        value={kind}
        onChange={setKind}
      />
      <LoadedView
        of={{ ...object.affordances, data: data?.filter((one) => one.kind === kind) }}
        withReason
        empty={<Empty title={t('Nothing here')} subtitle={t('This model declares nothing of this kind.')} />}
      >
        {(shown) =>
          shown.map((one) => (
            <AffordanceCard
              key={one.key || one.id}
              of={one}
              foot={
                (one.kind === 'ACTION' || (one.kind === 'EVENT' && simulated)) && (
                  <Start
                    of={one}
                    simulated={simulated}
                    busy={object.busy}
                    onPress={() => (one.kind === 'ACTION' ? start(one) : setOpened(one))}
                  />
                )
              }
            />
          ))
        }
      </LoadedView>
      {opened && (
        <ParamForm
          title={nameOfPart(opened)}
          subtitle={
            isEvent ? t('Simulated event') : simulated ? t('Simulation') : fill(t('Sent to {0}¦will go there'), tag)
          }
          params={opened.params}
          submit={isEvent ? 'Emit' : 'Run'}
          isReal={!simulated}
          busy={object.busy}
          onSend={(values) =>
            isEvent ? object.emit(opened, values, close) : object.run(opened, values, { back: close })
          }
          onClose={close}
        />
      )}
    </>
  );
}

interface StartProps {
  of: Affordance;
  simulated: boolean;
  busy: boolean;
  onPress: () => void;
}

/**
 * An event needs no template, so only `busy` blocks it. An action must be `invokable` too,
 * simulated or not; otherwise the button stays visible but disabled, with the reason under it.
 */
function Start({ of: { kind, invokable }, simulated, busy, onPress }: StartProps) {
  const t = useT();
  const { colors } = useTones();
  const isEvent = kind === 'EVENT';
  // The accessory matters for actions only: "Simulate" on a simulated one, "Run" on a real one.
  const title = isEvent ? 'Emit' : simulated ? 'Simulate' : 'Run';
  return (
    <View style={styles.foot}>
      <Button
        title={t(title)}
        icon={<Icon glyph={isEvent ? IOT_GLYPHS.sim : IOT_GLYPHS.play} size={16} color={colors.primaryText} />}
        accent={isEvent ? IOT_COLORS.simulated : undefined}
        disabled={busy || !(isEvent || invokable)}
        onPress={onPress}
      />
      {isEvent || invokable ? null : (
        <Text variant="caption" tone="quiet">
          {t('Read-only binding: this action carries no command template.')}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ foot: { paddingHorizontal: 12, paddingBottom: 12, gap: 6 } });
