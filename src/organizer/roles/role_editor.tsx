/*
 * Edits one teammate's category and the colleagues visible to him. The draft starts from the row
 * that was pressed, and a function to read the stored role again goes with it, so that a save can
 * take in what others changed meanwhile. Saving runs send inside write, which reports the stored
 * role to onSaved, the end of the attempt to onEnded, and then leaves through onClose.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useDraft } from '@/core/state/forms';
import { useWrite } from '@/core/state/write';
import { CheckBox, Editor, List, Text } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import { listEmployees, MAIN_ACCOUNT, updateRole, type OrganizerEmployee } from '../api/employees';
import { ClassificationField } from '../shared/classification_field';

/**
 * The part of an employee that is edited here and reported back; the id is added only on sending.
 */
type Role = Pick<OrganizerEmployee, 'category' | 'colleagues'>;

/**
 * A category of 0 becomes 1, so the form opens with one chosen. The draft's start and the role
 * read again both pass through here, and so an unset category reads the same in both.
 */
const roleOf = ({ category, colleagues }: Role): Role => ({ category: category > 0 ? category : 1, colleagues });

interface RoleEditorProps {
  employee: OrganizerEmployee;
  /** Everybody, the account's main user among them. */
  staff: readonly OrganizerEmployee[];
  onSaved: (role: Role) => void;
  /** It may have been stored without an answer. */
  onEnded: () => void;
  onClose: () => void;
}

export function RoleEditor({ employee, staff, onSaved, onEnded, onClose }: RoleEditorProps) {
  const t = useT();
  const { write, busy } = useWrite();
  const { id, fullname } = employee;
  // Reads the whole list again, as it is searched for this one id. The result is undefined if the
  // teammate is no longer in it.
  const { values, set, field, changed, store } = useDraft(id, roleOf(employee), async () => {
    const now = (await listEmployees({ totals: false })).find((one) => one.id === id);
    return now && roleOf(now);
  });
  // The main account comes first, then the others without the teammate himself and without
  // negative ids: for teammate 3, a staff of 3, 5, 0, 7 and -4 gives 0, 5, 7.
  const options = [
    ...staff.filter((one) => one.id === MAIN_ACCOUNT),
    ...staff.filter((one) => one.id > 0 && one.id !== id),
  ];
  // Whoever is not among the options, such as a former colleague, stays in the selection.
  const toggle = (colleague: number) =>
    set(
      'colleagues',
      values.colleagues.includes(colleague)
        ? values.colleagues.filter((one) => one !== colleague)
        : [...values.colleagues, colleague],
    );
  // The role that store passes on can differ from values, since it may include what somebody else
  // saved meanwhile: with 7 and 8 added elsewhere and 0 ticked here, it holds 7, 8, 0. It is
  // caught in stored so that the list behind shows what was really sent and not just what the form
  // held.
  const send = async () => {
    let stored = values;
    await store((role) => {
      stored = role;
      return updateRole({ id, ...role });
    });
    return stored;
  };
  const save = () => write(send, { refused: 'Could not save', done: onSaved, ended: onEnded, back: onClose });

  return (
    <Editor
      title={fullname || `#${id}`}
      changed={changed}
      saving={busy}
      onSave={save}
      saveTitle={t('Save role')}
      onClose={onClose}
      scroll={false}
    >
      <List
        data={options}
        keyOf={(one) => one.id}
        header={
          <View style={styles.head}>
            <ClassificationField label="Category" {...field('category')} />
            <FieldFrame label="Visible colleagues">{null}</FieldFrame>
          </View>
        }
        renderItem={(one) => (
          <View style={styles.colleague}>
            <CheckBox
              title={one.fullname || (one.id === MAIN_ACCOUNT ? t('Main account') : `#${one.id}`)}
              glyph={one.id === MAIN_ACCOUNT ? 'guardprotectionsecurityshield' : undefined}
              value={values.colleagues.includes(one.id)}
              onChange={() => toggle(one.id)}
            />
          </View>
        )}
        empty={
          <Text variant="small" tone="quiet" style={styles.colleague}>
            {t('No other teammates')}
          </Text>
        }
      />
    </Editor>
  );
}

const styles = StyleSheet.create({
  head: { padding: 16, paddingBottom: 4, gap: 16 },
  colleague: { paddingHorizontal: 16 },
});
