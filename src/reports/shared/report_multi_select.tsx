import { useT } from '@/core/i18n';
import { splitList } from '@/core/server/form_calls';
import { ChoicesSheet } from '@/kit';
import { useUnseen } from '@/kit/sheets/others';

import { loadReportSelect } from '../api/report_selects';
import type { ReportOption, SelectSource } from '../catalog/fields';
import { usePickerLoad } from './picker_load';

interface ReportMultiSelectProps {
  visible: boolean;
  source?: SelectSource;
  /** Wins over `source`. */
  loader?: () => Promise<readonly ReportOption[]>;
  /** The options are read again when it changes. Default: `source`. */
  cacheKey?: string;
  title: string;
  /** The chosen values, joined by ",". */
  value: string;
  /** What it means to choose none; default "All". */
  none?: string;
  onChange: (value: string) => void;
  onClose: () => void;
}

/** Any number of a server's list, such as its zones or kinds of alarm. */
export function ReportMultiSelect(props: ReportMultiSelectProps) {
  const { source, loader, cacheKey, value, none, onChange, ...sheet } = props;
  const t = useT();
  const { data, loading, failed, reload } = usePickerLoad(
    sheet.visible,
    cacheKey ?? source ?? '',
    'failed',
    async () => {
      const options = await (loader ? loader() : source && loadReportSelect(source));
      return (options ?? []).map((option) => ({ ...option, value: String(option.value) }));
    },
  );
  const values = splitList(value);
  const offered = data && new Set(data.map((option) => option.value));
  const unseen = useUnseen(values, offered);
  return (
    <ChoicesSheet
      {...sheet}
      options={data}
      onRetry={failed && !loading ? reload : undefined}
      values={offered ? [...values.filter((one) => offered.has(one)), ...unseen] : values}
      onApply={(chosen) => onChange(chosen.join(','))}
      none={none ?? t('All')}
    />
  );
}
