/*
 * Draws the fields for a zone that is still to be made, bound to one form that the caller owns.
 * What is typed or picked goes straight into that form through form.field, and the limits go there
 * as text. The component itself remembers only whether the alert limits are unfolded. The group
 * field loads its own choices and is left out when there are none.
 */
import { useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import type { Form } from '@/core/state/forms';
import { getGeozoneGroups } from '@/fleet/api/geozones';
import { Chevron, FormField, SelectField, Text, useTones } from '@/kit';

import { LimitField, type LimitTexts } from '../zone_limits';
import { ZoneColorField, ZoneTypeField } from '../zone_look';

/**
 * The limits stay texts while they are typed, so that a half-typed "2." is not lost; readLimits
 * makes numbers of them.
 */
export interface NewZone extends LimitTexts {
  name: string;
  type: number;
  color: string;
  /** 0 for none. */
  groupId: number;
}

export function ZoneFields({ form }: { form: Form<NewZone> }) {
  const t = useT();
  const { quiet } = useTones();
  // Folding takes the three alert fields off the screen, but their texts live in the form and are
  // there again on unfolding.
  const [showsAlerts, setShowsAlerts] = useState(false);
  return (
    <>
      <FormField label="Name" autoCapitalize="sentences" placeholder={t('Geozone name')} {...form.field('name')} />
      <ZoneTypeField {...form.field('type')} />
      <ZoneColorField {...form.field('color')} />
      <LimitField name="max_speed" form={form} />
      <Pressable
        accessibilityRole="button"
        aria-expanded={showsAlerts}
        onPress={() => setShowsAlerts(!showsAlerts)}
        style={({ pressed }) => [styles.fold, pressed && styles.pressed]}
      >
        <Text weight="semibold">{t('Zone alerts')}</Text>
        <Chevron dir={showsAlerts ? 'down' : 'right'} size={13} color={quiet} />
      </Pressable>
      {showsAlerts && (
        <>
          <LimitField name="max_tinzone" form={form} />
          <LimitField name="idling_inzone" form={form} />
          <LimitField name="speeding_tolerance" form={form} />
        </>
      )}
      <GroupField {...form.field('groupId')} />
    </>
  );
}

function GroupField({ value, onChange }: { value: number; onChange: (groupId: number) => void }) {
  const { options } = useChoices(getGeozoneGroups);
  // Without groups there is nothing to pick, and the form keeps the groupId it already has.
  if (!options.length) return null;
  return (
    <SelectField
      label="Group"
      options={[{ value: 0, label: 'No group' }, ...options.map(({ id, name }) => ({ value: id, name }))]}
      value={value}
      placeholder={`#${value}`}
      onChange={onChange}
    />
  );
}

const styles = StyleSheet.create({
  fold: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', minHeight: 44 },
  pressed: { opacity: 0.6 },
});
