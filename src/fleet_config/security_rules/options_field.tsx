import { useState } from 'react';

import { useT, type TextKey } from '@/core/i18n';
import type { GlyphName } from '@/core/theme/icon';
import { PickerButton } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';
import { ReportMultiSelect } from '@/reports/shared/report_multi_select';

import { readIds, type RuleOption } from '../api/security_rules';

interface OptionsFieldProps {
  label: TextKey;
  glyph: GlyphName;
  /** Of the list that is offered: another one is read anew. */
  name: string;
  load: () => Promise<RuleOption[]>;
  /** Ids. */
  value: readonly string[];
  onChange: (ids: readonly string[]) => void;
}

/** Any number of the account's zones, vehicles or lists. A rule names them by their ids, so only their count is known. */
export function OptionsField({ label, glyph, name, load, value, onChange }: OptionsFieldProps) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  return (
    <FieldFrame label={label}>
      <PickerButton
        name={t(label)}
        title={value.length ? `${value.length} ✓` : t('Select...')}
        glyph={glyph}
        onPress={() => setOpen(true)}
      />
      <ReportMultiSelect
        visible={isOpen}
        title={t(label)}
        cacheKey={name}
        loader={load}
        value={value.join(',')}
        none="0"
        onChange={(ids) => onChange(readIds(ids))}
        onClose={() => setOpen(false)}
      />
    </FieldFrame>
  );
}
