import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Alert } from '@/core/dialogs/alerts';
import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useAuth } from '@/core/session/session_context';
import { useLoad } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { useOpening } from '@/core/time/opening';
import { Card, Empty, FormSwitch, Loading, PickerButton, SaveBar, Screen, SectionTitle } from '@/kit';
import { Sign } from '@/kit/look/sign';

import { getReportById, type ReportDefinition } from '../catalog/catalog';
import type { Owner } from '../kept/owner';
import type { ReportFormValues } from '../route_params';
import { ScheduleByEmail } from '../schedules/schedule_by_email';
import { FleetTreePicker } from '../shared/fleet_tree_picker';
import { buildParams, refusedOption, type FormValues } from './form_values';
import { PeriodFields } from './moment_fields';
import { openForm, rememberForm, type Opening } from './opening';
import { OptionField } from './option_field';
import { SaveFavorite } from './save_favorite';
import { sourceOf } from './sources';
import { FEW, isWholeFleet } from './whole_fleet';

export function ReportParamsScreen({ route, navigation }: ScreenProps<'ReportParams'>) {
  const t = useT();
  const { user } = useAuth();
  const report = getReportById(route.params?.reportId);
  const favoriteId = route.params?.favoriteId;
  // The form only begins to exist once the device has answered, so its defaults never overwrite what was kept.
  const { data: opening } = useLoad(
    [report?.id, favoriteId],
    async () => (report && user ? openForm(report, favoriteId, user) : undefined),
    // A favourite becomes the last used values, over what was chosen since.
    { once: true },
  );

  if (!report) {
    return (
      <Screen title={t('Reports')}>
        <Empty title={t('Report not found.')} />
      </Screen>
    );
  }
  if (!opening || !user) {
    return (
      <Screen title={t(report.labelKey)} sign={signOf(report)}>
        <Loading />
      </Screen>
    );
  }
  const openViewer = (params: ReportFormValues) => {
    if (navigation.isFocused()) navigation.navigate('ReportView', { reportId: report.id, params });
  };
  return <ReportForm report={report} opening={opening} user={user} onRun={openViewer} />;
}

const signOf = ({ glyph, color }: ReportDefinition) => <Sign glyph={glyph} color={color} size={28} />;

interface ReportFormProps {
  report: ReportDefinition;
  opening: Opening;
  user: Owner;
  onRun: (params: ReportFormValues) => void;
}

function ReportForm({ report, opening, user, onRun }: ReportFormProps) {
  const t = useT();
  const { write, busy } = useWrite();
  const firstForm = useOpening(opening.makeForm);
  const [changedForm, setForm] = useState<FormValues>();
  const form = changedForm ?? firstForm;
  const [isPicking, setPicking] = useState(false);
  const [leaves, setLeaves] = useState<readonly number[]>();
  const source = sourceOf(report);
  const params = buildParams(report, form);

  function change(changed: Partial<FormValues>) {
    setForm((last = firstForm) => ({ ...last, ...changed }));
    rememberForm(report, form, user, changed);
  }

  // The picker would select all as soon as it opens. Once it has been used, nothing selected means nothing.
  const isUntouched = form.selectAllByDefault && !form.selection.length && !leaves;

  function run() {
    const refused = refusedOption(report, form);
    if (refused) {
      const { labelKey, min, max } = refused.field;
      return Alert.alert(t('Reports'), `${t(labelKey)}: ${t(refused.error)} (${min} – ${max})`);
    }
    if (!source) return onRun(params);
    if (isUntouched) return onRun({ ...params, [source.entry]: 'all' });
    if (!form.selection.length) return Alert.alert(t('Reports'), t('Please select at least one item.'));
    // A short selection can go as it is.
    if (!leaves && form.selection.length <= FEW) return onRun(params);
    write(() => isWholeFleet(source, form.selection, leaves), {
      done: (isWhole) => onRun(isWhole ? { ...params, [source.entry]: 'all' } : params),
    });
  }

  const countNarrower = async () => {
    const isNarrower = source && form.selection.length && !(await isWholeFleet(source, form.selection, leaves));
    return isNarrower ? form.selection.length : 0;
  };

  return (
    <Screen
      title={t(report.labelKey)}
      sign={signOf(report)}
      footer={<SaveBar title={t('Run report')} saving={busy} onPress={run} />}
    >
      {source && (
        <>
          <Section title={t('Period')}>
            <PeriodFields period={form} withTimes={report.hasTimeRange} onChange={change} />
          </Section>
          <Section title={t(source.title)}>
            <PickerButton
              title={`${t('Selected')}: ${isUntouched ? t('All') : form.selection.length}`}
              onPress={() => setPicking(true)}
            />
            <FormSwitch
              label="Auto-select all on open"
              hint="Default behavior when opening the selector"
              value={form.selectAllByDefault}
              onChange={(selectAllByDefault) => change({ selectAllByDefault })}
            />
          </Section>
          <FleetTreePicker
            visible={isPicking}
            kind={source.kind}
            title={t(source.title)}
            selected={form.selection}
            selectAllByDefault={form.selectAllByDefault}
            onChange={(selection, all) => {
              change({ selection });
              setLeaves(all);
            }}
            onClose={() => setPicking(false)}
          />
        </>
      )}
      {report.extraFields.length > 0 && (
        <Section title={t('Report options')}>
          {report.extraFields.map((field) => (
            <OptionField
              key={field.name}
              field={field}
              value={form.options[field.name]}
              onChange={(value) => change({ options: { ...form.options, [field.name]: value } })}
            />
          ))}
        </Section>
      )}
      <SaveFavorite reportId={report.id} params={params} user={user} offered={opening.name} />
      <ScheduleByEmail report={report} params={params} countNarrower={countNarrower} />
    </Screen>
  );
}

function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View>
      <SectionTitle title={title} />
      <Card padding={12} style={styles.card}>
        {children}
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({ card: { gap: 10 } });
