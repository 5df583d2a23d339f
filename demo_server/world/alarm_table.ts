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
  [703, 6, 'Eyes closed', 'Yeux fermés (fatigue)'],
  [704, 6, 'Distraction', 'Distraction'],
  [705, 6, 'Yawning', 'Fatigue (bâillement)'],
  [706, 6, 'Smoking', 'Cigarette'],
  [707, 6, 'Telephone at the wheel', 'Téléphone au volant'],
  [708, 6, 'No face', 'Visage absent'],
  [711, 6, 'Looking down', 'Regard baissé'],
  [719, 7, 'Forward collision warning', 'Collision frontale (FCW)'],
  [720, 7, 'Lane departure', 'Franchissement ligne (LDW)'],
  [721, 7, 'Safe distance', 'Distance sécurité (HMW)'],
  [722, 7, 'Pedestrian ahead', 'Piéton devant'],
  [1004, 3, 'Geozone entered', 'Entrée géozone'],
];

/**
 * Covers 700 to 799, so `SENSOR_CHECK` (790) passes too. `captureOf` returns an empty name for a
 * code outside this range, which is why the sensor check can still have a picture.
 */
export const isCameraAlarm = (code: number) => code >= 700 && code < 800;

/** A camera unit reports it without a place, and it is no alarm. */
export const SENSOR_CHECK = 790;

const byCode = new Map(ALARMS.map((row) => [row[0], row]));
// Goes into the map alone: `ALARMS` keeps listing real alarms, while `alarmName` and `cameraGrade`
// can still look the check up.
byCode.set(SENSOR_CHECK, [SENSOR_CHECK, 0, 'Vibration sensor check', 'Test du capteur de vibration']);

const CATEGORIES: Record<number, readonly [key: string, label: string]> = {
  6: ['dms', 'Driver'],
  7: ['adas', 'Road'],
};
const SEVERITIES = [
  { codes: [703, 707, 719, 722], severity: 'critical', severity_label: 'Critical', color: '#ef4444' },
  { codes: [704, 705, 711, 720], severity: 'warning', severity_label: 'Warning', color: '#f59e0b' },
  { codes: [706, 708, 721], severity: 'info', severity_label: 'Info', color: '#3b82f6' },
  { codes: [SENSOR_CHECK], severity: 'normal', severity_label: 'Normal', color: '#22c55e' },
];

/** How the storage server classes a camera's event. */
export function cameraGrade(code: number) {
  // An unknown code counts as type 0. That type, like 1, 2 and 3, has no entry in `CATEGORIES` and
  // ends as "system"; 703 has type 6 and becomes "dms".
  const [category, category_label] = CATEGORIES[byCode.get(code)?.[1] ?? 0] ?? ['system', 'Unit'];
  // A code that no row lists, such as 301, leaves severity, label and colour undefined.
  const { severity, severity_label, color } = SEVERITIES.find(({ codes }) => codes.includes(code)) ?? {};
  return { category, category_label, severity, severity_label, color };
}

export function alarmName(code: number, language = 'en'): string {
  const row = byCode.get(code);
  // Matches by prefix, so "fr-CM" is French too, and any other language gets English. An unlisted
  // code 999 reads "Alarm 999".
  return (language.startsWith('fr') ? row?.[3] : row?.[2]) ?? `Alarm ${code}`;
}
