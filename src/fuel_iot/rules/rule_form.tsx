import { useT } from '@/core/i18n';
import type { Choices } from '@/core/state/choices';
import { useDraft } from '@/core/state/forms';
import type { Agree } from '@/core/state/write';
import type { VehicleOption } from '@/fleet/shared/vehicle_options';
import { FormField, FormSwitch, NumberField, RecordEditor, SectionTitle, SelectField, type Editing } from '@/kit';

import { RULE_ACTIONS, saveRule, type IotRule } from '../api/rules';
import { IOT_GLYPHS } from '../kit';
import {
  doesSame,
  draftOf,
  hintOf,
  inWords,
  lackOf,
  missingParameter,
  NO_TARGET,
  ruleOf,
  SECONDS,
  type StoredRule,
} from './rule_draft';
import { triggerBy } from './rule_event';

/** Parameters are those of one action. */
const TOGETHER = [{ kinds: ['action'], fields: ['params'] }] as const;

interface RuleFormProps {
  editing: Editing<IotRule>;
  vehicles: Choices<VehicleOption>;
}

export function RuleForm({ editing, vehicles }: RuleFormProps) {
  const t = useT();
  const opened = draftOf(editing.row);
  const { values, field, changed } = useDraft(opened.id, opened);
  const { vindex, action } = values;
  const names = hintOf(action);
  const lack = lackOf(values, opened);
  // The rule may be for a vehicle that is not listed, or the list could not be read.
  const tagOf = (index: number) => {
    const given = index === editing.row?.vindex ? editing.row.tag : '';
    return vehicles.options.find(({ value }) => value === index)?.name ?? given;
  };
  const shown = (changes: Partial<IotRule>) => ({ ...changes, tag: tagOf(changes.vindex ?? 0) });
  const complete = async (rule: StoredRule, agree: Agree) => {
    const isNew = rule.event_id !== opened.event_id || rule.model !== opened.model;
    const looksUp = isNew || rule.cond_expr !== opened.cond_expr;
    return looksUp ? { ...rule, ...(await triggerBy(rule, isNew, agree, t)) } : rule;
  };
  const store = async (rule: StoredRule, agree: Agree, now?: IotRule) => {
    // It may stop an engine, on whatever road.
    if (rule.action === 'DEVICE_COMMAND' && rule.active && !(now && doesSame(rule, now))) {
      const whom = rule.vindex ? tagOf(rule.vindex) : t('All vehicles');
      const text = [whom, inWords(rule, t), '', t('Command the tracker'), rule.params].join('\n');
      await agree({ title: t('Activate the rule'), text, accept: t('Activate'), danger: true });
    }
    return saveRule(rule);
  };

  return (
    <RecordEditor
      title={t(values.id ? 'Edit the rule' : 'New rule')}
      editing={{ ...editing, onStored: (changes) => editing.onStored(shown(changes)) }}
      changed={changed}
      lacking={lack === NO_TARGET ? `${t(lack)}: ${missingParameter(values)}` : lack}
      record={ruleOf(values)}
      together={TOGETHER}
      sayChoice={({ action: his }) => t(RULE_ACTIONS.find(({ value }) => value === his)?.label)}
      complete={complete}
      create={store}
      update={store}
    >
      <FormField label="Name" {...field('label')} autoCapitalize="sentences" />

      <SectionTitle title={t('When')} />
      <SelectField
        label="Vehicle"
        glyph={IOT_GLYPHS.vehicle}
        options={[{ value: 0, label: 'All vehicles' }, ...vehicles.options]}
        {...field('vindex')}
        placeholder={tagOf(vindex) || `#${vindex}`}
        onOpen={vehicles.retry}
        searchable
      />
      <FormField label="Model" hint="Leave empty to match every accessory model." {...field('model')} />
      <FormField
        label="Event"
        hint="Event identifier from the model sheet. Empty = any event."
        {...field('event_id')}
      />
      <FormField label="Channel" hint="Sensor channel, when the model carries several." {...field('channel')} />
      <FormField label="Condition" hint="Expression on the event data, e.g. level < 10" {...field('cond_expr')} />

      <SectionTitle title={t('Then')} />
      <SelectField
        label="Action"
        glyph={IOT_GLYPHS.rule}
        options={RULE_ACTIONS.map(({ value, label }) => ({ value: value as string, label }))}
        {...field('action')}
        placeholder={action}
      />
      <FormField
        label="Parameters"
        note={names ? `${t('One key=value per line')} — ${names}` : t('One key=value per line.')}
        placeholder={
          names &&
          names
            .split(', ')
            .map((name) => `${name}=`)
            .join('\n')
        }
        {...field('params')}
        multiline
      />
      <NumberField
        label="Minimum interval (s)"
        hint="Debounce: a chatty sensor would otherwise fire on every frame."
        {...field('min_interval')}
        {...SECONDS}
      />
      <FormSwitch label="Active" {...field('active')} />
    </RecordEditor>
  );
}
