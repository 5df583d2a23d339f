import { useT } from '@/core/i18n';
import { table } from '@/core/text/table';

/** How the server's values are written in English, where they are no words or mean something else in another place. */
const WORDS = table<string>({
  light: 'light vehicle',
  heavy: 'heavy vehicle',
  special: 'special vehicle',
  cylinder_h: 'horizontal cylinder',
  cylinder_v: 'vertical cylinder',
  lookup_table: 'lookup table',
  current: 'electric current',
  lpg: 'LPG',
  cng: 'CNG',
  obd: 'OBD',
  can: 'CAN',
  gps: 'GPS',
  lls: 'LLS',
  ble: 'BLE',
  lora: 'LoRa',
});

/** Writes a value of an enumerated field in the user's language. */
export function useWords() {
  const t = useT();
  return (value: string) => t(WORDS[value] ?? value);
}
