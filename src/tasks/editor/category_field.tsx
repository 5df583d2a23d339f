import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { MAY_EXIST } from '@/core/server/failure_texts';
import { useLoad } from '@/core/state/load';
import { useWrite } from '@/core/state/write';
import { Button, Chip, nameOf, TextDialog } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import { listCategories, type TaskCategory } from '../api/tasks';
import { addCategory } from './task_writes';

interface CategoryFieldProps {
  /** 0 for none. */
  value: number;
  onChange: (id: number) => void;
}

export function CategoryField({ value, onChange }: CategoryFieldProps) {
  const t = useT();
  const { data = NONE, reloadQuietly } = useLoad('task categories', listCategories);
  const [added, setAdded] = useState<readonly TaskCategory[]>();
  const [isAdding, setAdding] = useState(false);
  const { write, busy } = useWrite();

  const add = (name: string) =>
    // It exists from here on, whether the list can be read or not.
    write(() => addCategory(name).then(() => listCategories().catch(() => undefined)), {
      unreachable: MAY_EXIST,
      done(categories) {
        if (!categories) return reloadQuietly();
        setAdded(categories);
        const created = categories.find((category) => category.name === name);
        if (created) onChange(created.id);
      },
      back: () => setAdding(false),
    });

  const known = added ?? data;
  const isListed = !value || known.some(({ id }) => id === value);
  // What the task has shows also where the list lacks it, or could not be read.
  const shown = [{ id: 0, name: t('None') }, ...known, ...(isListed ? [] : [{ id: value, name: '' }])];
  return (
    <FieldFrame label="Category">
      <View role="radiogroup" style={styles.chips}>
        {shown.map((category) => (
          <Chip
            key={category.id}
            title={nameOf(category)}
            chosen={category.id === value}
            onPress={() => onChange(category.id)}
          />
        ))}
        <Button title={`＋ ${t('New')}`} variant="ghost" size="sm" onPress={() => setAdding(true)} style={styles.add} />
      </View>
      {isAdding && (
        <TextDialog
          title={t('Category name')}
          accept={t('Add')}
          busy={busy}
          onAccept={add}
          onClose={() => setAdding(false)}
        />
      )}
    </FieldFrame>
  );
}

const NONE: readonly never[] = [];

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
  add: { alignSelf: 'center' },
});
