import type { ConnectionStatus } from '../api/history';

export interface ConnectionChartProps {
  visible: boolean;
  onClose: () => void;
  /** What the host already holds; without one the sheet asks the server when it opens. */
  initialStatus?: ConnectionStatus | null;
}

export function ConnectionChartModal(_props: ConnectionChartProps) {
  return null;
}
