import { useState } from 'react';
import { View } from 'react-native';

import { useT } from '@/core/i18n';
import { ChipRow, FormField, FormSwitch, NumberField, PickerButton } from '@/kit';
import { FieldFrame } from '@/kit/fields/field_frame';

import type { ReportField, SelectSource } from '../catalog/fields';
import { ReportMultiSelect } from '../shared/report_multi_select';
import type { OptionValue } from './form_values';

interface OptionFieldProps {
  field: ReportField;
  value: OptionValue | undefined;
  onChange: (value: OptionValue) => void;
}

/** One option of a report, with the control of its type. */
export function OptionField({ field, value, onChange }: OptionFieldProps) {
  const t = useT();
  const named = { label: field.labelKey, hint: field.helpKey };
  const written = String(value ?? '');
  switch (field.type) {
    case 'checkbox':
      return <FormSwitch {...named} value={Boolean(value)} onChange={onChange} />;
    case 'text':
      return <FormField {...named} value={written} onChange={onChange} placeholder={field.placeholder} />;
    case 'number': {
      const { min, max, placeholder } = field;
      return (
        <NumberField {...named} value={written} onChange={onChange} min={min} max={max} placeholder={placeholder} />
      );
    }
    case 'combo':
      return (
        <FieldFrame {...named}>
          {/* Wrapped: in one line the chosen month or zoom level would lie out of sight. */}
          <View role="group" aria-label={t(field.labelKey)}>
            <ChipRow<OptionValue> scroll={false} options={field.options} value={value ?? ''} onChange={onChange} />
          </View>
        </FieldFrame>
      );
    case 'multiselect':
      return (
        <FieldFrame {...named}>
          <Several title={t(field.labelKey)} source={field.source} value={written} onChange={onChange} />
        </FieldFrame>
      );
  }
}

interface SeveralProps {
  title: string;
  source: SelectSource;
  value: string;
  onChange: (value: string) => void;
}

function Several(select: SeveralProps) {
  const t = useT();
  const [isOpen, setOpen] = useState(false);
  const count = select.value.split(',').filter((part) => part.trim()).length;
  const label = count ? `${count} ${t('selected')}` : t('All');
  return (
    <>
      <PickerButton name={select.title} title={label} onPress={() => setOpen(true)} />
      <ReportMultiSelect {...select} visible={isOpen} onClose={() => setOpen(false)} />
    </>
  );
}
