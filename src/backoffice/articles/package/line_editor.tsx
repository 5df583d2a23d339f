/*
 * Edits the counts of one package line in a sheet and previews the new total. What is typed stays
 * in local state, and itemOf turns it into a line on each render; Apply is disabled while it
 * can't. Closing is left to the parent, so a refused change leaves the typed counts in place.
 */
import { useState } from 'react';

import { useT } from '@/core/i18n';
import { Answers, fmtAmount, InfoRow, nameOf, Sheet, Text } from '@/kit';

import type { PackageItem } from '../../api/articles';
import { COLORS, kindOf, ARTICLE_MODES } from '../look';
import { countsOf, itemOf } from './composition';
import { CountFields } from './count_fields';

interface LineEditorProps {
  item: PackageItem;
  busy: boolean;
  onApply: (item: PackageItem) => void;
  onClose: () => void;
}

/** Changes how many of an article a package has. */
export function LineEditor({ item, busy, onApply, onClose }: LineEditorProps) {
  const t = useT();
  // Read once, on mounting: a later item doesn't overwrite the typing. A count of 0, as articles
  // by the piece have for vehicles, starts as "1".
  const [counts, setCounts] = useState(() => countsOf(item));
  const { code, mode, price } = item;
  const changed = itemOf(item, counts);
  return (
    <Sheet
      visible
      title={nameOf(item)}
      subtitle={[code, fmtAmount(price), t(kindOf(ARTICLE_MODES, mode).label)].filter(Boolean).join(' · ')}
      onClose={onClose}
      footer={
        <Answers
          title={t('Apply')}
          disabled={!changed}
          busy={busy}
          onPress={() => changed && onApply(changed)}
          onCancel={onClose}
        />
      }
    >
      <CountFields values={counts} onChange={setCounts} mode={mode} />
      {mode !== 'M' && (
        <Text variant="caption" tone="quiet">
          {t('The number of vehicles only applies to monthly articles.')}
        </Text>
      )}
      <InfoRow label="Line total" value={fmtAmount(changed?.total)} color={COLORS.articles} />
    </Sheet>
  );
}
