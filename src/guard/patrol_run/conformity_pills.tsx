import { useT } from '@/core/i18n';
import { Pill, Pills } from '@/kit';

import { conformityColor, conformityLabel } from '../kit';

/** What was wrong with a scan or a patrol, or that nothing was: codes of a verdict. */
export function ConformityPills({ codes }: { codes: readonly string[] }) {
  const t = useT();
  return (
    <Pills>
      {codes.map((code) => (
        <Pill key={code} title={t(conformityLabel(code))} color={conformityColor(code)} />
      ))}
    </Pills>
  );
}
