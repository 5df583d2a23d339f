import { useT } from '@/core/i18n';
import { openByName } from '@/core/navigation/navigation';

import { Screen } from '../frame/screen';
import { MenuCard } from './menu_card';
import type { MenuEntry, MenuSection } from './menu_entry';

/** The screen of a menu that is the same for everybody. */
export function menuScreen(title: string, sections: readonly MenuSection[]) {
  return function MenuScreen() {
    const t = useT();
    const rowOf = ({ label, desc, ...entry }: MenuEntry) => ({
      ...entry,
      label: t(label),
      desc: t(desc),
      onPress: opener(entry),
    });
    return (
      <Screen title={t(title)}>
        {sections.map(({ title: heading, items }, position) => (
          <MenuCard key={position} title={t(heading)} rows={items.map(rowOf)} />
        ))}
      </Screen>
    );
  };
}

function opener({ screen, report }: Pick<MenuEntry, 'screen' | 'report'>) {
  if (screen) return () => openByName(screen);
  return report ? () => openByName('ReportParams', { reportId: report }) : undefined;
}
