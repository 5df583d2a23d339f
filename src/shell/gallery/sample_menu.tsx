import type { ReactNode } from 'react';

import { useAuth } from '@/core/session/session';
import { TONES } from '@/kit';
import { MenuScreen } from '@/kit/menu/menu_screen';

/** The pattern of an area's menu. */
export function SampleMenu({ bar, onList }: { bar: ReactNode; onList: () => void }) {
  const isPartner = Boolean(useAuth().user?.partner);
  return (
    <MenuScreen
      title="Samples"
      favourite="Kit"
      bar={bar}
      sections={[
        {
          title: 'Options',
          items: [
            { label: 'Customers', desc: 'Actions', glyph: 'users1', action: onList },
            { label: 'Tracking', desc: 'Open', glyph: 'mradar', color: TONES.blue, screen: 'Tracking' },
            { label: 'Invoices', desc: 'Partners', glyph: 'credit', screen: 'InvoicesMenu', hidden: !isPartner },
            { label: 'Help', desc: 'Not available', glyph: 'mhelp' },
          ],
        },
      ]}
    />
  );
}
