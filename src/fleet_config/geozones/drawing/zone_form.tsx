import { useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { getGeozoneGroups } from '@/fleet/api/geozones';
import { Chevron, FormField, SelectField, Text, useTones } from '@/kit';

import { LimitField, type LimitTexts } from '../zone_limits';
import { ZoneColorField, ZoneTypeField } from '../zone_look';

export interface ZoneForm {
  name: string;
  type: number;
  color: string;
  limits: LimitTexts;
  /** 0 for none. */
  groupId: number;
}

interface ZoneFieldsProps {
  form: ZoneForm;
  set: (change: Partial<ZoneForm>) => void;
}

export function ZoneFields({ form, set }: ZoneFieldsProps) {
  const t = useT();
  const { quiet } = useTones();
  const [showsAlerts, setShowsAlerts] = useState(false);
  const limits = { texts: form.limits, onChange: (texts: LimitTexts) => set({ limits: texts }) };
  return (
    <>
      <FormField
        label="Name"
        autoCapitalize="sentences"
        placeholder={t('Geozone name')}
        value={form.name}
        onChange={(name) => set({ name })}
      />
      <ZoneTypeField value={form.type} onChange={(type) => set({ type })} />
      <ZoneColorField value={form.color} onChange={(color) => set({ color })} />
      <LimitField name="max_speed" {...limits} />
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
          <LimitField name="max_tinzone" {...limits} />
          <LimitField name="idling_inzone" {...limits} />
          <LimitField name="speeding_tolerance" {...limits} />
        </>
      )}
      <GroupField value={form.groupId} onChange={(groupId) => set({ groupId })} />
    </>
  );
}

function GroupField({ value, onChange }: { value: number; onChange: (groupId: number) => void }) {
  const t = useT();
  const { options } = useChoices(getGeozoneGroups);
  if (!options.length) return null;
  return (
    <SelectField
      label="Group"
      options={[{ value: 0, label: t('No group') }, ...options.map(({ id, name }) => ({ value: id, label: name }))]}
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
