/*
 * Holds the search and the list that the templates screen and the picker share. The owner calls
 * `useTemplateSearch` and passes its result to `TemplateList`, so that it can count the matches
 * itself while the list shows them.
 */
import { useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { finder } from '@/core/text/finder';
import { CardText, Empty, LoadedList, RecordCard, SearchField, TONES } from '@/kit';

import type { SmsTemplate } from '../api/sms';

export type Templates = Loaded<SmsTemplate[]>;

/** The templates that a text is found in, and the field that it is typed in. */
export function useTemplateSearch({ data = [] }: Templates) {
  const [value, onChange] = useState('');
  // The field follows each key at once, while the filtering may lag behind, which keeps typing
  // smooth in a long list.
  const isFound = finder(useDeferredValue(value));
  // Before the first answer `data` falls back to an empty list, so nothing is found and nothing
  // breaks.
  const found = data.filter(({ name, body, category }) => isFound(name, body, category));
  return { found, field: { value, onChange } };
}

interface TemplateListProps {
  of: Templates;
  /**
   * Must come from the same templates as `of`, as the rows are taken from here and the loading
   * state from there.
   */
  search: ReturnType<typeof useTemplateSearch>;
  onPick: (template: SmsTemplate) => void;
}

export function TemplateList({ of, search, onPick }: TemplateListProps) {
  const t = useT();
  return (
    <>
      <SearchField {...search.field} placeholder={t('Search template...')} />
      <LoadedList
        of={of}
        rows={search.found}
        keyOf={({ id }) => id}
        renderItem={(template) => <TemplateCard template={template} onPress={() => onPick(template)} />}
        empty={<Empty title={t('No template.')} />}
        withReason
      />
    </>
  );
}

function TemplateCard({ template, onPress }: { template: SmsTemplate; onPress: () => void }) {
  const t = useT();
  // The uses are shown only beside a category: none, or a count of 0, leaves the category alone.
  const { name, category, uses, body, isSystem } = template;
  return (
    <View style={styles.place}>
      <RecordCard
        title={name}
        subtitle={category && uses ? `${category} · ${uses} ${t('uses')}` : category}
        pill={isSystem ? { title: 'SYS', color: TONES.blue } : undefined}
        onPress={onPress}
      >
        <CardText lines={3}>{body}</CardText>
      </RecordCard>
    </View>
  );
}

const styles = StyleSheet.create({ place: { marginHorizontal: 12, marginTop: 8 } });
