/*
 * Offers the inputs for a zone's type and colour, shared by the form for a new zone and the editor
 * of a stored one.
 */
import { GEOZONE_TYPES } from '@/fleet/shared/geozone_types';
import { ChipRow } from '@/kit';
import { ColorField } from '@/kit/fields/color_field';
import { FieldFrame } from '@/kit/fields/field_frame';

import { GEOZONE_COLORS } from '../kit';

/**
 * The pair that form.field is spread into, so a field needs no wiring of its own.
 */
interface ChoiceProps<Value> {
  value: Value;
  onChange: (value: Value) => void;
}

export function ZoneTypeField({ value, onChange }: ChoiceProps<number>) {
  return (
    <FieldFrame label="Type">
      <ChipRow<number> scroll={false} options={GEOZONE_TYPES} value={value} onChange={onChange} />
    </FieldFrame>
  );
}

export const ZoneColorField = (choice: ChoiceProps<string>) => <ColorField options={GEOZONE_COLORS} {...choice} />;
