/** What a geozone is, as the server numbers it; labels are texts for `t`. */
export const GEOZONE_TYPES = [
  { value: 1, label: 'Zone' },
  { value: 2, label: 'Parking' },
  { value: 3, label: 'Garage' },
  { value: 4, label: 'Urban road' },
  { value: 5, label: 'Interurban road' },
] as const;

export const geozoneTypeLabel = (type: number) => GEOZONE_TYPES.find(({ value }) => value === type)?.label ?? 'Zone';
