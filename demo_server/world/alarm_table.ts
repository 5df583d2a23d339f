/** The alarm types that the demonstration raises: code, colour class, name in English and in French. */
export const ALARMS: readonly (readonly [code: number, type: number, english: string, french: string])[] = [
  [200, 2, 'Low vehicle battery', 'Batterie véhicule faible'],
  [300, 1, 'Impact', 'Impact / Collision'],
  [301, 1, 'Speeding', 'Excès de vitesse'],
  [302, 1, 'Long idling', 'Au ralenti prolongé'],
  [304, 1, 'Harsh braking', 'Freinage brusque'],
  [305, 1, 'Harsh acceleration', 'Accélération brusque'],
  [306, 1, 'Harsh cornering', 'Virage brusque'],
  [307, 1, 'SOS', 'SOS'],
  [704, 6, 'Distraction', 'Distraction'],
  [705, 6, 'Yawning', 'Bâillement'],
  [707, 6, 'Phone at the wheel', 'Téléphone au volant'],
  [719, 7, 'Forward collision warning', 'Collision frontale (FCW)'],
  [720, 7, 'Lane departure', 'Franchissement ligne (LDW)'],
  [721, 7, 'Safe distance', 'Distance sécurité (HMW)'],
  [1004, 3, 'Geozone entered', 'Entrée géozone'],
];

const byCode = new Map(ALARMS.map((row) => [row[0], row]));

export function alarmName(code: number, language = 'en'): string {
  const row = byCode.get(code);
  return (language.startsWith('fr') ? row?.[3] : row?.[2]) ?? `Alarm ${code}`;
}
