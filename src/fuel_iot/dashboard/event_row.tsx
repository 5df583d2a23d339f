import { ListRow, useTones } from '@/kit';
import { Sign } from '@/kit/look/sign';

import type { FuelEvent } from '../api/monitoring';
import { EventAmount } from './event_amount';
import { lookOf } from './event_looks';

interface EventRowProps {
  event: FuelEvent;
  title: string;
  /** Below that, where they aren't empty. */
  texts: readonly string[];
  levels?: boolean;
  onPress?: () => void;
}

/** An event among others on a page that shows more than these. */
export function EventRow({ event, title, texts, levels, onPress }: EventRowProps) {
  const { quiet } = useTones();
  const look = lookOf(event.event_type, { glyph: 'info1', color: quiet });
  return (
    <ListRow
      left={<Sign {...look} size={34} />}
      title={title}
      subtitle={texts.filter(Boolean).join(' · ')}
      right={<EventAmount event={event} color={look.color} levels={levels} />}
      onPress={onPress}
    />
  );
}
