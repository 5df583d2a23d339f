import type { TextKey } from '@/core/i18n';
import type { PickerOption } from '@/kit';

import type { Driver, DriverPhoto } from '../../api/drivers';

export interface DriverDraft extends Driver {
  /** One that was picked; `pic` is the stored one. */
  photo?: DriverPhoto;
}

const BADGES = 999_999_999;

/** With a badge of his own, since the trackers tell drivers apart by it. */
export const newDriver = (): Driver => ({
  id: 0,
  drivername: '',
  gid: 0,
  gname: '',
  pic: '',
  mobilephone: '',
  licenceid: '',
  category: '',
  delivery: '',
  expiration: '',
  badgenum: String(Math.floor(Math.random() * BADGES)),
  matricule: '',
  address: '',
  email: '',
  infos: '',
});

/** The labels of what must still be filled in. */
export function lacksOf({ drivername, gid, mobilephone }: Driver): TextKey[] {
  const lacks: (TextKey | false)[] = [
    !drivername.trim() && 'Driver name',
    gid <= 0 && 'Drivers Groups',
    !mobilephone.trim() && 'Mobile phone',
  ];
  return lacks.filter((label) => label !== false);
}

/** What the driver has shows also where the list lacks it, or could not be read. */
export function withOwn<Value>(options: readonly PickerOption<Value>[], own: PickerOption<Value>) {
  return !own.value || options.some(({ value }) => value === own.value) ? options : [own, ...options];
}
