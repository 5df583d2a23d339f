/*
 * Draws one compatible model as a card that can be pressed: its name, vendor and category, main
 * transport, description and the counts of what it declares. It keeps no state and leaves the
 * press to its caller.
 */
import { useT } from '@/core/i18n';
import { CardText, Pill, Pills, RecordCard } from '@/kit';

import type { CompatibleModel } from '../../api/accessories';
import { categoryColor, IOT_ACCENT, IOT_COLORS, IOT_GLYPHS, transportColor } from '../../kit';

export function CompatibleCard({ row, onPress }: { row: CompatibleModel; onPress: () => void }) {
  const t = useT();
  const { model, vendor, category, main_transport, descript, nb_properties, nb_actions, nb_events } = row;
  // With only a category the subtitle is that category without a dot; with neither part it is a
  // dash. No main transport means no corner pill at all.
  return (
    <RecordCard
      title={model}
      subtitle={[vendor, category].filter(Boolean).join(' · ') || '—'}
      sign={{ glyph: IOT_GLYPHS.object, color: categoryColor(category) }}
      pill={main_transport ? { title: main_transport, color: transportColor(main_transport) } : undefined}
      onPress={onPress}
    >
      {descript ? <CardText lines={2}>{descript}</CardText> : null}
      <Pills>
        <Pill title={`${nb_properties} ${t('props')}`} color={IOT_COLORS.sky} />
        <Pill title={`${nb_actions} ${t('actions')}`} color={IOT_ACCENT} />
        <Pill title={`${nb_events} ${t('events')}`} color={IOT_COLORS.orange} />
      </Pills>
    </RecordCard>
  );
}
