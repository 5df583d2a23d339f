/*
 * Shows a horizontal row of chips that work as one radio group: "All" first, then one chip for
 * each employee with the number of unread activities. The chosen id is held by the parent, and a
 * press only reports the new one through `onChange`. The entry under `EVERYBODY` is taken out of
 * the list, as it feeds the count of the "All" chip.
 */
import { FlatList, StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Chip, useTones } from '@/kit';

import { EVERYBODY, MAIN_ACCOUNT, type OrganizerEmployee } from '../api/employees';
import { classOf } from '../shared/classifications';

interface EmployeeChipsProps {
  /** With the totals under `EVERYBODY`. */
  employees: readonly OrganizerEmployee[];
  value: number;
  onChange: (id: number) => void;
}

/** Whose activities are listed, and how much of them is unread. */
export function EmployeeChips({ employees, value, onChange }: EmployeeChipsProps) {
  const t = useT();
  const { fill, tint } = useTones();
  // `filter` makes a new array, so the sort does not reorder the list that the parent passed in.
  const staff = employees.filter(({ id }) => id !== EVERYBODY).sort((a, b) => a.id - b.id);
  // With nobody but `EVERYBODY` there is nothing to choose between, so the row disappears, "All"
  // included.
  if (!staff.length) return null;
  const totals = employees.find(({ id }) => id === EVERYBODY);
  // An employee 21 without a name is shown as "#21".
  const titleOf = ({ id, fullname }: OrganizerEmployee) =>
    id === MAIN_ACCOUNT ? t('Me / Main') : fullname || `#${id}`;
  return (
    <FlatList
      horizontal
      role="radiogroup"
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      data={staff}
      keyExtractor={({ id }) => String(id)}
      ListHeaderComponent={
        <Chip
          variant="soft"
          title={t('All')}
          count={totals?.totalnew || undefined}
          chosen={value === EVERYBODY}
          onPress={() => onChange(EVERYBODY)}
          sign={<Icon glyph="guardprotectionsecurityshield" size={12} color={tint} />}
        />
      }
      renderItem={({ item }) => (
        <Chip
          variant="soft"
          title={titleOf(item)}
          count={item.totalnew || undefined}
          color={item.category ? classOf(item.category).color : fill}
          chosen={value === item.id}
          onPress={() => onChange(item.id)}
        />
      )}
      style={styles.bar}
      contentContainerStyle={styles.line}
    />
  );
}

const styles = StyleSheet.create({
  bar: { flexGrow: 0, flexShrink: 0 },
  line: { paddingHorizontal: 12, gap: 8 },
});
