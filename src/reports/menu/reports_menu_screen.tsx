import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useAuth, type SessionUser } from '@/core/session/session_context';
import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { Icon } from '@/core/theme/icon';
import {
  Empty,
  IconButton,
  List,
  ListRow,
  LoadedView,
  Screen,
  SearchField,
  SectionTitle,
  Text,
  TONES,
  UI_GLYPHS,
  useTones,
} from '@/kit';
import { Sign } from '@/kit/look/sign';

import { REPORT_CATALOG, type ReportDefinition } from '../catalog/catalog';
import { favoritesOf, getStarredReportIds, toggleStarredReport } from '../kept/favorites';
import { menuRows, type Marked, type MenuRow } from './menu_rows';

export function ReportsMenuScreen({ navigation }: ScreenProps<'Reports'>) {
  const t = useT();
  const [search, setSearch] = useState('');
  const { user } = useAuth();
  const marked = useLoad('reports', () => readMarked(user));
  useReloadOnFocus(marked);

  const toggleStar = (reportId: string) =>
    toggleStarredReport(reportId).then(
      (starred) => marked.change((last) => ({ ...last, starred })),
      // The star that stays as it was says enough.
      () => undefined,
    );

  const renderRow = (row: MenuRow) => {
    if ('title' in row) {
      return (
        <View style={styles.section}>
          <SectionTitle title={t(row.title)} />
        </View>
      );
    }
    const { report, favorite } = row;
    return favorite ? (
      <ListRow
        title={favorite.name}
        subtitle={t(report.labelKey)}
        left={<Sign glyph={report.glyph} color={report.color} />}
        onPress={() => navigation.navigate('ReportParams', { reportId: report.id, favoriteId: favorite.id })}
      />
    ) : (
      <ReportRow
        report={report}
        starred={marked.data?.starred.includes(report.id) ?? false}
        onOpen={() => navigation.navigate('ReportParams', { reportId: report.id })}
        onStar={() => toggleStar(report.id)}
      />
    );
  };

  return (
    <Screen
      title={t('Reports')}
      count={REPORT_CATALOG.length}
      scroll={false}
      actions={
        <IconButton
          glyph="mail_report"
          label="Scheduled reports"
          onPress={() => navigation.navigate('ScheduledReports')}
        />
      }
    >
      <SearchField value={search} onChange={setSearch} placeholder={t('Search a report...')} />
      <LoadedView of={marked}>
        {(data) => (
          <List
            data={menuRows(search, data, t)}
            keyOf={({ key }) => key}
            renderItem={renderRow}
            narrowedBy={search}
            empty={<Empty glyph={UI_GLYPHS.search} title={t('No report matches your search.')} />}
          />
        )}
      </LoadedView>
    </Screen>
  );
}

async function readMarked(user: SessionUser | null): Promise<Marked> {
  const [starred, favorites] = await Promise.all([getStarredReportIds(), user ? favoritesOf(user) : []]);
  return { starred, favorites };
}

interface ReportRowProps {
  report: ReportDefinition;
  starred: boolean;
  onOpen: () => void;
  onStar: () => void;
}

function ReportRow({ report, starred, onOpen, onStar }: ReportRowProps) {
  const t = useT();
  const { colors } = useTones();
  const name = t(report.labelKey);
  const shade = { backgroundColor: colors.surfaceSecondary };
  return (
    <View style={[styles.row, { backgroundColor: colors.surface, borderBottomColor: colors.divider }]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={name}
        onPress={onOpen}
        style={({ pressed }) => [styles.report, pressed && shade]}
      >
        <Sign glyph={report.glyph} color={report.color} />
        <Text numberOfLines={2} weight="semibold" style={styles.name}>
          {name}
        </Text>
      </Pressable>
      <Pressable
        accessibilityRole="checkbox"
        accessibilityLabel={`${t('Starred')}: ${name}`}
        aria-checked={starred}
        onPress={onStar}
        style={({ pressed }) => [styles.star, pressed && shade]}
      >
        <Icon glyph={starred ? 'star1' : 'star2'} size={20} color={starred ? TONES.amber : colors.textTertiary} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { paddingHorizontal: 16, paddingTop: 8 },
  row: { flexDirection: 'row', borderBottomWidth: StyleSheet.hairlineWidth },
  report: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 16, paddingVertical: 10 },
  name: { flex: 1, minWidth: 0 },
  star: { width: 52, alignItems: 'center', justifyContent: 'center' },
});
