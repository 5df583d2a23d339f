import { TEXT_SIZES } from '@/core/theme/text_sizes';

import { VehicleTagComponent } from './vehicle_tag';

interface VehicleTitleProps {
  tag: string | undefined;
  variant?: keyof typeof TEXT_SIZES;
  lines?: number;
}

/** The `title` of a Screen that is about one vehicle. */
export function VehicleTitle({ tag, variant = 'body', lines }: VehicleTitleProps) {
  return (
    <VehicleTagComponent
      tag={tag}
      numberOfLines={lines}
      style={{ fontSize: TEXT_SIZES[variant], fontWeight: 'bold' }}
    />
  );
}
