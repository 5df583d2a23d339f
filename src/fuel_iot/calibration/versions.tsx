/*
 * Lists the earlier calibration tables of one tank as cards, and brings a table back once the user
 * has agreed. A press opens a question, and the accepted write runs through replaceTable, which
 * reads the present table before it sends the restoration. If that table is no longer the one
 * known here, the user is asked a second time, about the newer points.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { CardText, Empty, fmtDateTime, LoadedList, RecordCard, useTones } from '@/kit';
import { Icon } from '@/core/theme/icon';

import { restoreCalibration, type CalibrationPoint, type CalibrationVersion } from '../api/calibration';
import { IOT_COLORS, IOT_GLYPHS } from '../kit';
import { replaceTable } from './replace_table';

interface VersionsProps {
  tank: number;
  of: Loaded<CalibrationVersion[]>;
  /** Those of the present table, as far as they are known. */
  points: readonly CalibrationPoint[] | undefined;
  /** After a restoration, be it refused. */
  onSent: () => void;
}

/** The tables that a tank had. A press brings one back. */
export function Versions({ tank, of, points, onSent }: VersionsProps) {
  const t = useT();
  const { colors } = useTones();
  const { write } = useWrite();
  // A version without a date gives an empty text, which the card's filter drops together with its
  // separator.
  const dateOf = ({ created_at }: CalibrationVersion) => (created_at ? fmtDateTime(created_at) : '');
  const sizeOf = ({ points_count }: CalibrationVersion) => `${points_count} ${t('points')}`;

  // The points known at the time of the press are what the user agrees to lose. While they are
  // undefined, replaceTable has nothing to compare and goes on without a second question.
  const askToRestore = (version: CalibrationVersion) => {
    const question = {
      title: t('Restore this version'),
      text: `${dateOf(version)} — ${sizeOf(version)}\n\n${t('The current table is replaced.')}`,
      accept: t('Restore'),
      danger: true,
    };
    write(
      (agree) =>
        replaceTable({
          tank,
          shown: points,
          // Keeps the text and buttons of the first question under another title, and hands over
          // the points just read. A refusal reloads the history, since the change that was noticed
          // may have left a version of its own.
          askAgain: (now) =>
            agree({ ...question, title: t('This has been changed meanwhile'), of: now, onDecline: of.reload }),
          // The size below matters when the answer gets lost: for a version of 12 points, a table
          // of 12 that differs from the one read before counts as restored, while 11 points or an
          // unchanged table count as a failure.
          replace: () => restoreCalibration(version.id),
          size: version.points_count,
        }),
      { ask: question, title: t('Calibration'), refused: 'Failed', ended: onSent },
    );
  };

  return (
    <LoadedList
      of={of}
      withReason
      keyOf={({ id }) => id}
      renderItem={(version) => (
        <View style={styles.place}>
          <RecordCard
            title={version.action}
            sign={{ glyph: IOT_GLYPHS.journal, color: IOT_COLORS.blue }}
            pill={{ title: sizeOf(version), color: IOT_COLORS.blue }}
            marks={<Icon glyph="back-in-time" size={18} color={colors.textTertiary} />}
            onPress={() => askToRestore(version)}
          >
            <CardText lines={1}>{[dateOf(version), version.username].filter(Boolean).join(' · ')}</CardText>
          </RecordCard>
        </View>
      )}
      empty={
        <Empty
          glyph={IOT_GLYPHS.journal}
          title={t('No history')}
          subtitle={t('Each change to the table leaves a version here.')}
        />
      }
    />
  );
}

const styles = StyleSheet.create({ place: { marginHorizontal: 12, marginTop: 10 } });
