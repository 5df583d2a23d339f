import { useT } from '@/core/i18n';
import { useForm } from '@/core/state/forms';
import { ChipRow, FormField, FormSwitch, NumberField, SectionTitle, SelectField } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';
import { RecordEditor, type Editing } from '@/kit/records/records';

import {
  loadGeoElements,
  loadMailLists,
  loadRuleGroups,
  loadRuleVehicles,
  saveSecurityRule,
  type SecurityRule,
} from '../api/security_rules';
import { OptionsField } from './options_field';
import { ACTIONS, PLACES, speedLabel, SPEEDS, TARGETS, TRIGGERS } from './rule_choices';
import { draftOf, lackOf, PERIMETER, ruleOf, TOLERANCE, usesPerimeter, usesSpeed, type RuleDraft } from './rule_draft';
import { TimeSlot, Weekdays } from './times';

const PHONES = ['sms1', 'sms2', 'sms3'] as const;

export function RuleEditor({ editing }: { editing: Editing<SecurityRule> }) {
  const t = useT();
  const opened = draftOf(editing.row);
  const { values, set, changed } = useForm(opened.id, async () => opened, opened);
  const fields: Fields = { values, set };

  return (
    <RecordEditor
      title={t(editing.row ? 'Security rules' : 'New')}
      subtitle={values.rule_name}
      editing={editing}
      changed={changed}
      lacking={lackOf(values, t)}
      record={ruleOf(values)}
      create={saveSecurityRule}
      update={saveSecurityRule}
      failure={{ refused: 'Could not save' }}
    >
      <FormField
        label="Rule Name"
        value={values.rule_name}
        onChange={(name) => set('rule_name', name)}
        autoCapitalize="sentences"
      />
      <Where {...fields} />
      {usesSpeed(values) && <Speed {...fields} />}

      <FieldFrame label="Weekdays">
        <Weekdays days={values.days} onChange={(days) => set('days', days)} />
      </FieldFrame>
      <SectionTitle title={t('Time Slot')} />
      <TimeSlot
        from={values.valid_time1}
        to={values.valid_time2}
        onFrom={(time) => set('valid_time1', time)}
        onTo={(time) => set('valid_time2', time)}
      />

      <Targets {...fields} />
      <FieldFrame label="Automatic action">
        <ChipRow scroll={false} options={ACTIONS} value={values.action} onChange={(action) => set('action', action)} />
      </FieldFrame>
      <Notifications {...fields} />

      <SectionTitle title={t('Status of the Rule')} />
      <FormSwitch label="Activate" value={values.active} onChange={(active) => set('active', active)} />
    </RecordEditor>
  );
}

interface Fields {
  values: RuleDraft;
  set: <Name extends keyof RuleDraft>(name: Name, value: RuleDraft[Name]) => void;
}

function Where({ values, set }: Fields) {
  const { geo_type, geo_id, geo_distance, geo_direction } = values;
  const choosePlaces = (type: number) => {
    if (type === geo_type) return;
    set('geo_type', type);
    set('geo_id', '');
  };
  return (
    <>
      <FieldFrame label="Type of Geofence">
        <ChipRow scroll={false} options={PLACES} value={geo_type} onChange={choosePlaces} />
      </FieldFrame>
      {geo_type > 0 && (
        <OptionsField
          label={geo_type === 1 ? 'Geozones' : 'WayPoint'}
          glyph={geo_type === 1 ? 'zone_delay' : 'marker_add'}
          name={`geo ${geo_type}`}
          load={() => loadGeoElements(geo_type)}
          value={geo_id}
          onChange={(ids) => set('geo_id', ids)}
        />
      )}
      {usesPerimeter(values) && (
        <NumberField
          label="WayPoint perimeter"
          unit="Km"
          {...PERIMETER}
          value={geo_distance}
          onChange={(distance) => set('geo_distance', distance)}
        />
      )}
      <FieldFrame label="Trigger Alert">
        <ChipRow
          scroll={false}
          options={TRIGGERS}
          value={geo_direction}
          onChange={(trigger) => set('geo_direction', trigger)}
        />
      </FieldFrame>
    </>
  );
}

function Speed({ values: { max_speed, speeding_tolerance }, set }: Fields) {
  const t = useT();
  return (
    <>
      <SelectField
        label="Max Speed"
        glyph="vehicle_up"
        options={SPEEDS.map((speed) => ({ value: speed, label: speedLabel(speed, t) }))}
        value={max_speed}
        placeholder={speedLabel(max_speed, t)}
        onChange={(speed) => set('max_speed', speed)}
        searchable={false}
      />
      <NumberField
        label="Tolerance"
        unit="%"
        {...TOLERANCE}
        value={speeding_tolerance}
        onChange={(tolerance) => set('speeding_tolerance', tolerance)}
      />
    </>
  );
}

function Targets({ values: { target_type, target_list }, set }: Fields) {
  const chooseTargets = (type: number) => {
    if (type === target_type) return;
    set('target_type', type);
    set('target_list', '');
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
          value={target_list}
          onChange={(ids) => set('target_list', ids)}
        />
      )}
    </>
  );
}

function Notifications({ values, set }: Fields) {
  const t = useT();
  return (
    <>
      <SectionTitle title={t('Notifications')} />
      <FormSwitch label="Send SMS" value={values.dosms} onChange={(sends) => set('dosms', sends)} />
      {values.dosms &&
        PHONES.map((phone, position) => (
          <FormField
            key={phone}
            label={`${t('Mobile phone')} ${position + 1}`}
            hint={position === 0 ? 'Add country code' : undefined}
            value={values[phone]}
            onChange={(number) => set(phone, number)}
            keyboardType="phone-pad"
          />
        ))}
      <OptionsField
        label="Mailing lists"
        glyph="mail_list"
        name="mail"
        load={loadMailLists}
        value={values.maillist}
        onChange={(ids) => set('maillist', ids)}
      />
    </>
  );
}
