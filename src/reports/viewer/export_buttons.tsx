/*
 * Shows a button for each file format, which downloads the report in that format and offers the
 * file for sharing. Each press runs `exportReport` through `write`, keyed by the format: the key
 * tells which button shows the spinner, while `busy` disables the whole row. Errors that
 * `exportReport` lets through are left to `write`, which gets the title and the refusal text for
 * them.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { RequestFailed } from '@/core/server/http';
import { failureText, Refused } from '@/core/server/replies';
import { whileCurrent } from '@/core/state/current';
import { useWrite } from '@/core/state/write';
import { Button } from '@/kit';
import { files } from '@/platform/files';
import { shareLocalFile } from '@/platform/share';

import { downloadReportFile } from '../api/report_files';
import type { ReportFormat } from '../api/report_query';
import { SERVER_ERROR } from '../api/report_replies';
import type { ReportDefinition } from '../catalog/catalog';
import type { ReportFormValues } from '../route_params';
import { REPORT_COLORS } from './colors';
import { reportFileName } from './file_name';

/**
 * Also the order of the buttons. Each format is used as a key of `REPORT_COLORS`, so a new one
 * needs its colour there.
 */
const FORMATS: readonly ReportFormat[] = ['pdf', 'xlsx', 'csv'];

export function ExportButtons({ report, values }: { report: ReportDefinition; values: ReportFormValues }) {
  const t = useT();
  const { write, busy, running } = useWrite();
  return (
    <View style={styles.buttons}>
      {FORMATS.map((format) => (
        <Button
          key={format}
          title={format.toUpperCase()}
          size="sm"
          accent={REPORT_COLORS[format]}
          loading={running.includes(format)}
          disabled={busy}
          onPress={() =>
            write(() => exportReport(report, values, format, reportFileName(t(report.labelKey), values)), {
              key: format,
              title: t('Export failed'),
              refused: SERVER_ERROR,
            })
          }
          style={styles.button}
        />
      ))}
    </View>
  );
}

async function exportReport(report: ReportDefinition, values: ReportFormValues, format: ReportFormat, name: string) {
  // Taken before the download starts, so that it stands for the account that asked. Taken
  // afterwards, it could not tell that the account had changed in the meantime.
  const current = whileCurrent();
  try {
    const { path, filename, mimeType } = await downloadReportFile(report, values, format, name);
    // Whoever holds the phone by now is not offered the former account's report.
    await (current() ? shareLocalFile(path, { filename, mimeType }, current) : files.remove(path));
  } catch (failure) {
    // Ends quietly, as the user's own choice is no failure to report. The `try` spans download and
    // sharing, so a cancellation of either one lands here.
    if (/cancel/i.test(failureText(failure))) return;
    // Told as what it is: nothing on the server was to change.
    throw failure instanceof RequestFailed ? new Refused('Cannot contact server.') : failure;
  }
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 6, paddingVertical: 4 },
  button: { minWidth: 52, paddingHorizontal: 8 },
});
