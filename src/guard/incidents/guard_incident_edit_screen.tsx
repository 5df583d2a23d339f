import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAppAlert } from '@/core/dialogs/alerts';
import { useT, type TextKey } from '@/core/i18n';
import { useLatestInView } from '@/core/navigation/in_view';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useWrite } from '@/core/state/write';
import { Chip, FormField, IconButton, Loading, Screen, SectionTitle, Text, UI_GLYPHS, useTones } from '@/kit';

import { SEVERITIES, type IncidentDraft, type Severity } from '../api/records';
import { deleteDraft, newIncidentDraft } from '../engine/incidents';
import { changeReport, isComplete, sendReport } from '../engine/report';
import { useGuard } from '../engine/state';
import { useWorks } from '../engine/works';
import { PV_GLYPHS, severityColor } from '../kit';
import { BigButton } from '../shared/big_button';
import { Photos } from './photos';

const SEVERITY_LABEL: Readonly<Record<Severity, TextKey>> = {
  CRITICAL: 'Severity critical',
  HIGH: 'Severity high',
  MEDIUM: 'Severity medium',
  LOW: 'Severity low',
  INFO: 'Severity info',
};

/** Writes a report. The phone keeps it from the first change on; there is nothing to save. */
export function GuardIncidentEditScreen({ route, navigation }: ScreenProps<'GuardIncidentEdit'>) {
  const t = useT();
  const { accountKey } = useGuard();
  // What was written before the phone's own records are read would be lost among them.
  if (accountKey === null) {
    return (
      <Screen title={t('Incident')}>
        <Loading />
      </Screen>
    );
  }
  return <ReportEditor key={accountKey} id={route.params?.id} onClose={navigation.goBack} />;
}

function ReportEditor({ id, onClose }: { id?: string; onClose: () => void }) {
  const t = useT();
  const { error } = useTones();
  const { toast, confirm } = useAppAlert();
  const { write } = useWrite();
  // Once deleted, the report still shows while the screen slides away.
  const { drafts, categories, online } = useLatestInView(useGuard());
  const [begun] = useState(() => drafts.find(({ client_uuid }) => client_uuid === id) ?? newIncidentDraft());
  const kept = drafts.find(({ client_uuid }) => client_uuid === begun.client_uuid);
  const report = kept ?? begun;
  const work = useWorks()[report.client_uuid];
  const isDraft = report.state === 'DRAFT';
  const isLocked = !isDraft || work === 'sending';
  const change = (fields: Partial<IncidentDraft>) => changeReport(report, () => fields);

  const send = () =>
    write(() => sendReport(report), {
      done: () =>
        toast(online ? t('Saved') : t('Incident saved — it will be sent when the network returns'), {
          type: 'success',
        }),
      back: true,
    });
  const discard = () => {
    if (!kept) return onClose();
    confirm({
      title: t('Delete this draft?'),
      confirmLabel: t('Delete'),
      destructive: true,
      onConfirm() {
        onClose();
        deleteDraft(report.client_uuid);
      },
    });
  };

  return (
    <Screen
      title={t('Incident')}
      subtitle={t('Saved automatically on the phone')}
      actions={
        isDraft && <IconButton glyph={UI_GLYPHS.del} label="Delete" color={error} disabled={!!work} onPress={discard} />
      }
    >
      <Choices title={t('What happened?')}>
        {categories.map(({ code, label, severity }) => (
          <Chip
            key={code}
            title={label}
            chosen={code === report.category}
            disabled={isLocked}
            onPress={() => change({ category: code, severity })}
          />
        ))}
        {categories.length === 0 && (
          <Text tone="quiet">{t('Categories not loaded yet — connect once to download them.')}</Text>
        )}
      </Choices>
      <Choices title={t('Severity')}>
        {SEVERITIES.map((severity) => (
          <Chip
            key={severity}
            title={t(SEVERITY_LABEL[severity])}
            color={severityColor(severity)}
            chosen={severity === report.severity}
            disabled={isLocked}
            onPress={() => change({ severity })}
          />
        ))}
      </Choices>

      <FormField
        label="Title"
        value={report.title}
        onChange={(title) => change({ title })}
        placeholder={t('e.g. Back door found open')}
        autoCapitalize="sentences"
        maxLength={160}
        disabled={isLocked}
      />
      <FormField
        label="Description"
        value={report.description}
        onChange={(description) => change({ description })}
        placeholder={t('What, where, who, what you did')}
        autoCapitalize="sentences"
        multiline
        disabled={isLocked}
      />

      <Photos report={report} isLocked={isLocked} isAdding={work === 'adding'} />

      {isDraft && (
        <BigButton
          label={online ? t('Send') : t('Save and send later')}
          glyph={PV_GLYPHS.check}
          disabled={!isComplete(report) || work === 'adding'}
          loading={work === 'sending'}
          onPress={send}
        />
      )}
      {isDraft && !isComplete(report) && (
        <Text variant="caption" tone="quiet" style={styles.hint}>
          {t('Choose a category and write a title to send.')}
        </Text>
      )}
    </Screen>
  );
}

const Choices = ({ title, children }: { title: string; children: ReactNode }) => (
  <View role="radiogroup" aria-label={title}>
    <SectionTitle title={title} />
    <View style={styles.chips}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
  hint: { textAlign: 'center' },
});
