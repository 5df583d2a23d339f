import { useT } from '@/core/i18n';
import { splitList } from '@/core/server/form_calls';
import { ChoicesSheet } from '@/kit';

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
  /** Chosen values that are not offered stay, such as vehicles that a sub-user doesn't see. */
  keepsOthers?: boolean;
  onChange: (value: string) => void;
  onClose: () => void;
}

/** Any number of a server's list, such as its zones or kinds of alarm. */
export function ReportMultiSelect(props: ReportMultiSelectProps) {
  const { source, loader, cacheKey, value, none, keepsOthers, onChange, ...sheet } = props;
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
  const apply = (values: string[]) => {
    const offered = new Set(data?.map((option) => option.value));
    // "Clear" in the sheet unticks them too.
    const others = keepsOthers ? splitList(value).filter((one) => !offered.has(one)) : [];
    onChange([...others, ...values.filter((one) => offered.has(one))].join(','));
  };
  return (
    <ChoicesSheet
      {...sheet}
      options={data}
      onRetry={failed && !loading ? reload : undefined}
      values={splitList(value)}
      onApply={apply}
      none={none ?? t('All')}
    />
  );
}
