import type { ReactNode } from 'react';

import { useAuth } from '@/core/session/session';
import { TONES } from '@/kit';
import { MenuScreen } from '@/kit/menu/menu_screen';

/** The pattern of an area's menu. */
export function SampleMenu({ bar, onList }: { bar: ReactNode; onList: () => void }) {
  const isPartner = Boolean(useAuth().user?.partner);
  return (
    <MenuScreen
      title="Screen kit"
      favourite="Kit"
      bar={bar}
      sections={[
        {
          title: 'Menu',
          items: [
            { label: 'Customers', desc: 'Runs an action', glyph: 'users1', action: onList },
            { label: 'Tracking', desc: 'Opens a route', glyph: 'mradar', color: TONES.blue, screen: 'Tracking' },
            { label: 'Invoices', desc: 'For partners', glyph: 'credit', screen: 'InvoicesMenu', hidden: !isPartner },
            { label: 'Help', desc: 'Leads nowhere', glyph: 'mhelp' },
          ],
        },
      ]}
    />
  );
}
