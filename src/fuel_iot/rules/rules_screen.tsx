import { useT } from '@/core/i18n';
import { useChoices } from '@/core/state/choices';
import { CardText, Empty, ListPage, Pill, Pills, RecordCard, TONES, useRecords } from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import { deleteRule, listRules, type IotRule } from '../api/rules';
import { IOT_ACCENT, IOT_COLORS, IOT_GLYPHS } from '../kit';
import { IotScopeBar } from '../shared/scope_bar';
import { useScopeKey } from '../shared/scope_key';
import { iotVehicleOptions } from '../shared/vehicle_choice';
import { inWords } from './rule_draft';
import { RuleForm } from './rule_form';

const nameOf = ({ id, label }: IotRule) => label || `#${id}`;

export function IotRulesScreen() {
  const t = useT();
  const title = t('Automation rules');
  const key = useScopeKey();
  const { loaded, editing, add, presses } = useRecords({
    key,
    title,
    question: t('Delete the rule'),
    list: listRules,
    remove: deleteRule,
    called: nameOf,
  });
  const vehicles = useChoices(iotVehicleOptions, key);
  const rules = loaded.data ?? [];
  const active = rules.filter((rule) => rule.active === 1).length;

  return (
    <ListPage
      favourite={makeFav('IotRules')}
      title={title}
      subtitle={() => `${active} ${t('active')}`}
      bar={<IotScopeBar />}
      figures={[
        { label: 'Rules', value: rules.length, color: IOT_ACCENT },
        { label: 'Active', value: active, color: TONES.green },
        { label: 'Fleet-wide', value: rules.filter(({ vindex }) => !vindex).length, color: IOT_COLORS.blue },
      ]}
      of={loaded}
      placeholder={t('Name, model or event...')}
      searched={({ label, model, event_id, tag }) => [label, model, event_id, tag]}
      renderCard={(rule) => (
        <RecordCard
          title={nameOf(rule)}
          off={rule.active !== 1}
          sign={{ glyph: IOT_GLYPHS.rule, color: IOT_ACCENT }}
          {...presses(rule)}
        >
          <CardText lines={3}>{inWords(rule, t)}</CardText>
          <Pills>
            <Pill title={rule.action} color={IOT_ACCENT} />
            <Pill title={rule.vindex ? rule.tag || `#${rule.vindex}` : t('All vehicles')} color={IOT_COLORS.blue} />
            {rule.min_interval > 0 && <Pill title={`≥ ${rule.min_interval}s`} color={IOT_COLORS.plain} />}
          </Pills>
        </RecordCard>
      )}
      empty={
        <Empty
          glyph={IOT_GLYPHS.rule}
          title={t('No rule')}
          subtitle={t('Create a rule to react to an accessory event without a human.')}
        />
      }
      onAdd={add}
    >
      {editing && <RuleForm editing={editing} vehicles={vehicles} />}
    </ListPage>
  );
}
