import { useT } from '@/core/i18n';
import { device } from '@/platform/device';

import { PV_DANGER, PV_GLYPHS } from '../kit';
import { BigButton } from '../shared/big_button';

/** Opens the dialler with the control centre's number; nothing where none is known. */
export function CallButton({ phone, outline }: { phone: string; outline?: boolean }) {
  const t = useT();
  const number = phone.replace(/[^\d+]/g, '');
  if (!number) return null;
  return (
    <BigButton
      label={t('Call the control centre')}
      glyph={PV_GLYPHS.phone}
      color={PV_DANGER}
      outline={outline}
      onPress={() => void device.openAddress(`tel:${number}`).catch(() => {})}
    />
  );
}
