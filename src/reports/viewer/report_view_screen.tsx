/*
 * Shows one run of a report in two ways, as pages and as a table, with buttons that export it. The
 * route's report and values name the run; a change of either mounts a new `Viewer`, which makes a
 * fresh pair of runs. Each run keeps its pieces in a store that the `Viewer` listens to, and is
 * first read when its mode is chosen. `Mode` turns the state of a run into loading, failure,
 * emptiness or content, and the content asks the run for more.
 */
import { useEffect, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { LOG_IN_AGAIN } from '@/core/server/replies';
import { useKeyName } from '@/core/state/current';
import { useStore } from '@/core/state/store';
import { Chip, Empty, Failed, Loading, OldNotice, Screen, UI_GLYPHS, useTones } from '@/kit';
import { Kept } from '@/kit/frame/kept';
import { Sign } from '@/kit/look/sign';

import { generateRepId } from '../api/report_query';
import { executeReportHtml, executeReportJson, PAGE_ZOOM, PAGES_PER_BATCH, ROWS_PER_SLICE } from '../api/reports';
import { getReportById, type ReportDefinition } from '../catalog/catalog';
import type { ReportFormValues } from '../route_params';
import { ExportButtons } from './export_buttons';
import { ReportGrid } from './report_grid';
import { ReportPagesView } from './report_pages_view';
import { createRun, type Batch, type RunState } from './report_run';

/** One run of a report: as pages, as a table, or as a file to hand on. */
export function ReportViewScreen({ route }: ScreenProps<'ReportView'>) {
  const t = useT();
  const report = getReportById(route.params?.reportId);
  const values = route.params?.params ?? {};
  // The values go in as text, so equal values in a new object give the same name. The hook stands
  // before the early return because hooks must run in the same order at each drawing.
  const runName = useKeyName([report?.id, JSON.stringify(values)]);
  if (!report) {
    return (
      <Screen title={t('Reports')}>
        <Empty glyph={UI_GLYPHS.warning} title={t('Report not found.')} />
      </Screen>
    );
  }
  // The key is what makes a new run: `Viewer` creates its runs once, and without a new key would
  // go on showing the old report.
  return <Viewer key={runName} report={report} values={values} />;
}

function Viewer({ report, values }: { report: ReportDefinition; values: ReportFormValues }) {
  const t = useT();
  const { colors } = useTones();
  const [mode, setMode] = useState<'html' | 'data'>('html');
  // Created by the initializer, once per mount. Both runs outlive a change of mode, so what has
  // been read is still there on the way back.
  const [runs] = useState(() => createRuns(report, values));
  const pages = useStore(runs.html.state);
  const table = useStore(runs.data.state);
  const title = t(report.labelKey);
  const { glyph } = report;

  // `begin` does something only in a run that was never tried. The table thus costs no request
  // until it is chosen, and changing back and forth repeats none.
  useEffect(() => runs[mode].begin(), [runs, mode]);

  // The count is the total of the mode that is shown, and stays undefined until the server has
  // said it.
  return (
    <Screen
      title={title}
      sign={<Sign glyph={glyph} color={report.color} size={30} />}
      count={(mode === 'html' ? pages : table).total}
      scroll={false}
      wide
      bar={
        <View style={[styles.tools, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
          <View role="radiogroup" style={styles.modes}>
            <Chip title="HTML" chosen={mode === 'html'} onPress={() => setMode('html')} />
            <Chip title={t('Data')} chosen={mode === 'data'} onPress={() => setMode('data')} />
          </View>
          <ExportButtons report={report} values={values} />
        </View>
      }
    >
      <Mode isShown={mode === 'html'} state={pages} glyph={glyph} onRetry={runs.html.retry}>
        {(first) => (
          <ReportPagesView
            first={first}
            state={pages}
            title={title}
            glyph={glyph}
            onMore={runs.html.more}
            onRestart={runs.html.restart}
          />
        )}
      </Mode>
      <Mode isShown={mode === 'data'} state={table} glyph={glyph} onRetry={runs.data.retry}>
        {(first) => <ReportGrid first={first} state={table} title={title} onMore={runs.data.more} />}
      </Mode>
    </Screen>
  );
}

/**
 * Both runs send one `repid`, but each has its own `firstCall`: the table's first slice is a first
 * call even after the pages have come.
 */
function createRuns(report: ReportDefinition, values: ReportFormValues) {
  const repid = generateRepId();
  return {
    html: createRun((start, firstCall) =>
      executeReportHtml(report, values, { start, limit: PAGES_PER_BATCH }, PAGE_ZOOM, { repid, firstCall }),
    ),
    data: createRun((start, firstCall) =>
      executeReportJson(report, values, { start, limit: ROWS_PER_SLICE }, { repid, firstCall }),
    ),
  };
}

interface ModeProps<Read extends Batch> extends Pick<ReportDefinition, 'glyph'> {
  isShown: boolean;
  state: RunState<Read>;
  onRetry: () => void;
  children: (first: Read) => ReactNode;
}

/**
 * `children` gets the first batch, and is called only once that batch has rows. A restart empties
 * `batches`, so the content is taken down and built again from the new first batch.
 */
function Mode<Read extends Batch>({ isShown, state, glyph, onRetry, children }: ModeProps<Read>) {
  const t = useT();
  const [first] = state.batches;
  // When the answer is to log in again, no retry is offered with the failure.
  const failure = state.failure && {
    text: t(state.failure),
    onRetry: state.failure === LOG_IN_AGAIN ? undefined : onRetry,
  };
  // A failure with nothing read fills the place. With 10 of 25 pages read, it becomes a notice
  // above them and the pages stay. A mode that is hidden and has nothing to show draws no loading
  // sign.
  const body = () => {
    if (!first) return failure ? <Failed {...failure} /> : isShown && <Loading />;
    if (!first.rows.length) return <Empty glyph={glyph} title={t('No data for this period.')} />;
    return (
      <>
        {failure && <OldNotice {...failure} />}
        {children(first)}
      </>
    );
  };
  // Both modes stay in the tree, and `isShown` tells which one is seen. The page view depends on
  // this to keep its document.
  return <Kept isShown={isShown}>{body()}</Kept>;
}

const styles = StyleSheet.create({
  tools: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 8,
    paddingHorizontal: 10,
    paddingVertical: 2,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  modes: { flexDirection: 'row', gap: 6 },
});
