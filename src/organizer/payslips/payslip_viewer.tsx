/*
 * Shows one payslip's HTML page over the screen that opened it, with a button that hands it on as
 * a PDF. The press runs sharePayslip inside write, whose busy flag goes back to the button while
 * the file is made and shared.
 */
import { StyleSheet } from 'react-native';

import { useT } from '@/core/i18n';
import { useWrite } from '@/core/state/write';
import { IconButton, OverlayScreen, useTones } from '@/kit';
import { WebView } from '@/platform/web_view';

import type { Payslip } from '../api/payroll';
import { sharePayslip } from './share_payslip';

export function PayslipViewer({ payslip, onClose }: { payslip: Payslip; onClose: () => void }) {
  const t = useT();
  const { tint } = useTones();
  const { write, busy } = useWrite();
  // An empty or null number gives way to the id, so payslip 42 is then headed "#42".
  const title = payslip.bulletin_number || `#${payslip.id}`;
  return (
    <OverlayScreen
      title={title}
      onClose={onClose}
      scroll={false}
      actions={
        <IconButton
          glyph="paperplane"
          label="Share"
          color={tint}
          busy={busy}
          onPress={() => write(() => sharePayslip(payslip), { title: t('Payslips') })}
        />
      }
    >
      <WebView html={payslip.html} accessibilityLabel={title} lifeless zoomable style={styles.page} />
    </OverlayScreen>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
