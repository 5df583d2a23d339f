import { dateWriter } from '@/kit/values/format';

/** "950m", "12.3km". */
export const formatDistance = (km: number) => (km < 1 ? `${Math.round(km * 1000)}m` : `${km.toFixed(1)}km`);

/** "45min", "2h05"; whole minutes. What is no duration counts as none. */
export function formatMinutes(minutes: number) {
  const whole = minutes > 0 && minutes < Infinity ? Math.round(minutes) : 0;
  return whole < 60 ? `${whole}min` : `${Math.floor(whole / 60)}h${two(whole % 60)}`;
}

/** Hours and minutes of the server's "YYYY-MM-DD hh:mm:ss". */
export const clockOf = (moment: string) => moment.slice(11, 16) || '---';

const two = (value: number) => String(value).padStart(2, '0');

/** In French for everybody, as the period bars have it. */
export const shortDay = dateWriter({ day: '2-digit', month: 'short', year: 'numeric' }, 'fr-FR');
