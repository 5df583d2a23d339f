import { useT } from '@/core/i18n';
import { Refused } from '@/core/server/replies';
import { useDraft, type Form } from '@/core/state/forms';
import type { Agree } from '@/core/state/write';
import {
  ChipRow,
  FormField,
  FormSwitch,
  NumberField,
  RecordEditor,
  SectionTitle,
  SelectField,
  type Editing,
} from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';
import { agreeToPhones, PHONES } from '@/reports/shared/alert_phones';

import {
  loadGeoElements,
  loadMailLists,
  loadRuleGroups,
  loadRuleVehicles,
  saveSecurityRule,
  storedRule,
  type SecurityRule,
  type SecurityRuleForm,
} from '../api/security_rules';
import { OptionsField } from './options_field';
import { ACTIONS, PLACES, placesLabel, speedLabel, SPEEDS, TARGETS, TRIGGERS } from './rule_choices';
import { draftOf, lackOf, PERIMETER, ruleOf, TOLERANCE, usesPerimeter, usesSpeed, type RuleDraft } from './rule_draft';
import { useAgreeToStop } from './stopping';
import { TimeSlot, Weekdays } from './times';

/** A limit or a list of one kind says nothing under another, and who is to get an SMS has seen its numbers. */
const TOGETHER = [
  {
    kinds: ['geo_type', 'geo_direction'],
    fields: ['geo_id', 'geo_distance', 'max_speed', 'speeding_tolerance'],
  },
  { kinds: ['target_type'], fields: ['target_list'] },
  { kinds: ['dosms'], fields: PHONES },
] as const;

export function RuleEditor({ editing }: { editing: Editing<SecurityRule> }) {
  const t = useT();
  const opened = draftOf(editing.row);
  const form = useDraft(opened.id, opened);
  const { values, set, field, changed } = form;
  const agreeToStop = useAgreeToStop();

  const store = async (rule: SecurityRuleForm, agree: Agree, theirs?: SecurityRule) => {
    // A colleague may have taken off what the user has left, such as the other half of its vehicles.
    const lack = lackOf(draftOf(rule), t, theirs);
    if (lack) throw new Refused(`${t('This has been changed meanwhile')}\n${lack}`);
    const onDecline = () => editing.onSent?.();
    if (rule.dosms) await agreeToPhones(rule, theirs, agree, t);
    await saveSecurityRule(rule, await agreeToStop(rule, { was: ruleOf(opened), theirs, onDecline }, agree));
  };

  return (
    <RecordEditor
      title={t(editing.row ? 'Security rules' : 'New')}
      subtitle={values.rule_name}
      editing={editing}
      changed={changed}
      lacking={lackOf(values, t, editing.row)}
      record={storedRule(ruleOf(values))}
      together={TOGETHER}
      sayChoice={({ geo_direction, target_type }) =>
        t(
          TRIGGERS.find(({ value }) => value === geo_direction)?.label ??
            TARGETS.find(({ value }) => value === target_type)?.label,
        )
      }
      create={store}
      update={store}
      failure={{ refused: 'Could not save', reasons: { EXISTS: 'The record already exists' } }}
    >
      <FormField label="Rule Name" {...field('rule_name')} autoCapitalize="sentences" />
      <Where {...form} />
      {usesSpeed(values) && <Speed {...form} />}

      <FieldFrame label="Weekdays">
        <Weekdays {...field('days')} />
      </FieldFrame>
      <SectionTitle title={t('Time Slot')} />
      <TimeSlot
        from={values.valid_time1}
        to={values.valid_time2}
        onFrom={(time) => set('valid_time1', time)}
        onTo={(time) => set('valid_time2', time)}
      />

      <Targets {...form} />
      <FieldFrame label="Automatic action">
        <ChipRow scroll={false} options={ACTIONS} {...field('action')} />
      </FieldFrame>
      <Notifications {...form} />

      <SectionTitle title={t('Status of the Rule')} />
      <FormSwitch label="Activate" {...field('active')} />
    </RecordEditor>
  );
}

function Where({ values, set, field }: Form<RuleDraft>) {
  const { geo_type } = values;
  const choosePlaces = (type: number) => {
    if (type === geo_type) return;
    set('geo_type', type);
    set('geo_id', []);
  };
  return (
    <>
      <FieldFrame label="Type of Geofence">
        <ChipRow scroll={false} options={PLACES} value={geo_type} onChange={choosePlaces} />
      </FieldFrame>
      {geo_type > 0 && (
        <OptionsField
          label={placesLabel(values)}
          glyph={geo_type === 1 ? 'zone_delay' : 'marker_add'}
          name={`geo ${geo_type}`}
          load={() => loadGeoElements(geo_type)}
          {...field('geo_id')}
        />
      )}
      {usesPerimeter(values) && (
        <NumberField label="WayPoint perimeter" unit="Km" {...PERIMETER} {...field('geo_distance')} />
      )}
      <FieldFrame label="Trigger Alert">
        <ChipRow scroll={false} options={TRIGGERS} {...field('geo_direction')} />
      </FieldFrame>
    </>
  );
}

function Speed({ values: { max_speed }, field }: Form<RuleDraft>) {
  const t = useT();
  return (
    <>
      <SelectField
        label="Max Speed"
        glyph="vehicle_up"
        options={SPEEDS.map((speed) => ({ value: speed, name: speedLabel(speed, t) }))}
        {...field('max_speed')}
        placeholder={speedLabel(max_speed, t)}
        searchable={false}
      />
      <NumberField label="Tolerance" unit="%" {...TOLERANCE} {...field('speeding_tolerance')} />
    </>
  );
}

function Targets({ values: { target_type }, set, field }: Form<RuleDraft>) {
  const chooseTargets = (type: number) => {
    if (type === target_type) return;
    set('target_type', type);
    set('target_list', []);
  };
  return (
    <>
      <FieldFrame label="This rule applies">
        <ChipRow scroll={false} options={TARGETS} value={target_type} onChange={chooseTargets} />
      </FieldFrame>
      {target_type > 1 && (
        <OptionsField
          label={target_type === 2 ? 'Car Groups' : 'Vehicles'}
          glyph={target_type === 2 ? 'vehicle_group' : 'vehicles'}
          name={`target ${target_type}`}
          load={target_type === 2 ? loadRuleGroups : loadRuleVehicles}
          {...field('target_list')}
        />
      )}
    </>
  );
}

function Notifications({ values, field }: Form<RuleDraft>) {
  const t = useT();
  return (
    <>
      <SectionTitle title={t('Notifications')} />
      <FormSwitch label="Send SMS" {...field('dosms')} />
      {values.dosms &&
        PHONES.map((phone, position) => (
          <FormField
            key={phone}
            name={`${t('Mobile phone')} ${position + 1}`}
            hint={position === 0 ? 'Add country code' : undefined}
            {...field(phone)}
            keyboardType="phone-pad"
          />
        ))}
      <OptionsField label="Mailing lists" glyph="mail_list" name="mail" load={loadMailLists} {...field('maillist')} />
    </>
  );
}
