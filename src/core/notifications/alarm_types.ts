import type { TextKey } from '@/i18n/tables/text_key';

import type { GlyphName } from '../theme/icon';
import { TONES } from '../theme/tones';

export type AlarmCategory = keyof typeof CATEGORY_LABELS;
export type AlarmPriority = 'critical' | 'high' | 'normal' | 'low';

/** One kind of alarm that vehicles raise. */
export interface AlarmType {
  code: number;
  name: TextKey;
  category: AlarmCategory;
  icon: GlyphName;
  color: string;
  priority: AlarmPriority;
}

export const CATEGORY_LABELS = {
  driving: 'Conduite',
  diagnostic: 'Diagnostic',
  fms: 'FMS / Moteur',
  security: 'Sécurité',
  warning: 'Avertissements',
  dms: 'Conducteur (DMS)',
  adas: 'Aide à la conduite (ADAS)',
  video: 'Vidéo',
  geofence: 'Géozones',
};

export const CATEGORY_COLORS: Record<AlarmCategory, string> = {
  driving: '#eb2c00',
  // In gray its switches would look off while they are on.
  diagnostic: TONES.green,
  fms: '#F78E03',
  security: TONES.darkRed,
  warning: TONES.amber,
  dms: '#CC00CC',
  adas: '#9333ea',
  video: '#0094fe',
  geofence: TONES.blue,
};

/** In ascending order of their codes. */
// prettier-ignore
export const ALL_ALARM_TYPES: readonly AlarmType[] = [
  { code: 200, name: 'Batterie véhicule faible', category: 'diagnostic', icon: 'battery', color: '#ffc700', priority: 'high' },
  { code: 201, name: 'Batterie de secours faible', category: 'diagnostic', icon: 'battery', color: '#ffc700', priority: 'normal' },
  { code: 202, name: 'Antenne GPS sabotée', category: 'security', icon: 'warning', color: TONES.darkRed, priority: 'critical' },
  { code: 203, name: 'Antenne GSM sabotée', category: 'security', icon: 'warning', color: TONES.darkRed, priority: 'critical' },
  { code: 204, name: 'Mauvais signal GPS', category: 'diagnostic', icon: 'satellite', color: TONES.gray, priority: 'low' },
  { code: 205, name: 'GPS hors tension', category: 'diagnostic', icon: 'modem_cancel', color: TONES.gray, priority: 'normal' },
  { code: 206, name: 'Panne système', category: 'diagnostic', icon: 'warning', color: TONES.red, priority: 'high' },
  { code: 207, name: 'Anti-effraction activée', category: 'security', icon: 'warning', color: TONES.darkRed, priority: 'critical' },
  { code: 208, name: 'GSM brouillé', category: 'diagnostic', icon: 'signal', color: '#ffc700', priority: 'high' },
  { code: 209, name: 'Signal GPS récupéré', category: 'diagnostic', icon: 'satellite', color: TONES.green, priority: 'low' },
  { code: 210, name: 'Boîtier altéré', category: 'security', icon: 'warning', color: TONES.darkRed, priority: 'critical' },
  { code: 211, name: 'Chute du boîtier', category: 'security', icon: 'warning', color: TONES.red, priority: 'high' },
  { code: 219, name: 'Niveau batterie critique', category: 'diagnostic', icon: 'battery', color: TONES.red, priority: 'critical' },
  { code: 220, name: 'Alimentation externe basse', category: 'diagnostic', icon: 'battery', color: '#ffc700', priority: 'normal' },
  { code: 300, name: 'Impact / Collision', category: 'driving', icon: 'carimpact', color: TONES.red, priority: 'critical' },
  { code: 301, name: 'Excès de vitesse', category: 'driving', icon: 'speedometer', color: CATEGORY_COLORS.driving, priority: 'high' },
  { code: 302, name: 'Au ralenti prolongé', category: 'driving', icon: 'clock', color: CATEGORY_COLORS.driving, priority: 'normal' },
  { code: 303, name: 'Remorquage détecté', category: 'security', icon: 'trailer', color: TONES.darkRed, priority: 'critical' },
  { code: 304, name: 'Freinage brusque', category: 'driving', icon: 'braking', color: CATEGORY_COLORS.driving, priority: 'normal' },
  { code: 305, name: 'Accélération brusque', category: 'driving', icon: 'accelerate1', color: CATEGORY_COLORS.driving, priority: 'normal' },
  { code: 306, name: 'Virage brusque', category: 'driving', icon: 'cornering', color: CATEGORY_COLORS.driving, priority: 'normal' },
  { code: 307, name: 'SOS', category: 'security', icon: 'warning', color: TONES.darkRed, priority: 'critical' },
  { code: 308, name: 'Ceinture non bouclée', category: 'driving', icon: 'seatbelt', color: TONES.amber, priority: 'normal' },
  { code: 312, name: 'Conducteur non autorisé', category: 'security', icon: 'warning', color: TONES.darkRed, priority: 'critical' },
  { code: 313, name: 'Mode hijack activé', category: 'security', icon: 'warning', color: TONES.darkRed, priority: 'critical' },
  { code: 318, name: 'Fatigue détectée', category: 'driving', icon: 'eyes', color: TONES.violet, priority: 'high' },
  { code: 320, name: 'Allumage illégal', category: 'security', icon: 'warning', color: TONES.darkRed, priority: 'critical' },
  { code: 321, name: 'Renversement véhicule', category: 'security', icon: 'rollover', color: TONES.red, priority: 'critical' },
  { code: 322, name: 'Ouverture porte illégale', category: 'security', icon: 'warning', color: TONES.darkRed, priority: 'high' },
  { code: 323, name: 'Vol de véhicule', category: 'security', icon: 'warning', color: TONES.darkRed, priority: 'critical' },
  { code: 324, name: 'Accident', category: 'security', icon: 'car_crash', color: TONES.red, priority: 'critical' },
  { code: 325, name: 'Changement conducteur', category: 'driving', icon: 'driver', color: TONES.blue, priority: 'low' },
  { code: 400, name: 'Sur-régime moteur', category: 'fms', icon: 'gauge', color: '#F78E03', priority: 'high' },
  { code: 401, name: 'Niveau carburant bas', category: 'fms', icon: 'fuelpump', color: '#F78E03', priority: 'normal' },
  { code: 402, name: 'Température moteur élevée', category: 'fms', icon: 'thermometer', color: TONES.red, priority: 'high' },
  { code: 405, name: 'Baisse anormale carburant', category: 'fms', icon: 'fuelpump', color: TONES.red, priority: 'high' },
  { code: 410, name: 'Maintenance requise', category: 'fms', icon: 'cog', color: TONES.amber, priority: 'normal' },
  { code: 411, name: 'Plein de carburant', category: 'fms', icon: 'fuelpump', color: TONES.green, priority: 'low' },
  { code: 412, name: 'Vol de carburant', category: 'fms', icon: 'fuelpump', color: TONES.darkRed, priority: 'critical' },
  { code: 413, name: 'Panne moteur', category: 'fms', icon: 'engine', color: TONES.red, priority: 'high' },
  { code: 416, name: 'Pression huile basse', category: 'fms', icon: 'gauge', color: TONES.red, priority: 'high' },
  { code: 558, name: 'Porte ouverte', category: 'diagnostic', icon: 'lock-open', color: TONES.amber, priority: 'normal' },
  { code: 561, name: 'Porte fermée', category: 'diagnostic', icon: 'lock', color: TONES.green, priority: 'low' },
  { code: 585, name: 'Carte SIM changée', category: 'security', icon: 'simcard', color: TONES.darkRed, priority: 'critical' },
  { code: 703, name: 'Yeux fermés (somnolence)', category: 'dms', icon: 'hides', color: TONES.violet, priority: 'high' },
  { code: 704, name: 'Distraction', category: 'dms', icon: 'binocular', color: '#ec4899', priority: 'high' },
  { code: 705, name: 'Bâillement', category: 'dms', icon: 'eyes', color: '#a855f7', priority: 'normal' },
  { code: 706, name: 'Tabagisme au volant', category: 'dms', icon: 'drink', color: TONES.orange, priority: 'normal' },
  { code: 707, name: 'Téléphone au volant', category: 'dms', icon: 'mobile3', color: TONES.red, priority: 'high' },
  { code: 708, name: 'Visage non détecté', category: 'dms', icon: 'noface', color: TONES.gray, priority: 'normal' },
  { code: 711, name: 'Regard vers le bas', category: 'dms', icon: 'hides', color: TONES.violet, priority: 'normal' },
  { code: 712, name: 'Conduite prolongée', category: 'dms', icon: 'stopwatch', color: '#CC00CC', priority: 'high' },
  { code: 713, name: 'Vibration détectée', category: 'dms', icon: 'warning', color: TONES.amber, priority: 'low' },
  { code: 714, name: 'Impact DMS', category: 'dms', icon: 'carimpact', color: TONES.red, priority: 'critical' },
  { code: 719, name: 'Collision frontale (FCW)', category: 'adas', icon: 'car_crash', color: TONES.red, priority: 'critical' },
  { code: 720, name: 'Franchissement ligne (LDW)', category: 'adas', icon: 'a-suddenlanechange', color: TONES.orange, priority: 'high' },
  { code: 721, name: 'Distance sécurité (HMW)', category: 'adas', icon: 'distance', color: TONES.amber, priority: 'normal' },
  { code: 722, name: 'Détection piéton', category: 'adas', icon: 'man', color: TONES.darkRed, priority: 'high' },
  { code: 723, name: 'Panneau routier', category: 'adas', icon: 'direction', color: TONES.blue, priority: 'low' },
  { code: 724, name: 'Angle mort', category: 'adas', icon: 'warning', color: TONES.orange, priority: 'normal' },
  { code: 800, name: 'Perte signal vidéo', category: 'video', icon: 'novideo', color: TONES.gray, priority: 'normal' },
  { code: 1004, name: 'Entrée géozone', category: 'geofence', icon: 'vehgetin', color: TONES.blue, priority: 'low' },
  { code: 1005, name: 'Sortie géozone', category: 'geofence', icon: 'vehgetout', color: TONES.blue, priority: 'low' },
  { code: 1006, name: 'Trop long en géozone', category: 'geofence', icon: 'map-zone', color: TONES.orange, priority: 'normal' },
  { code: 1007, name: 'Ralenti en géozone', category: 'geofence', icon: 'clock', color: CATEGORY_COLORS.driving, priority: 'normal' },
  { code: 1011, name: 'Déviation itinéraire', category: 'geofence', icon: 'trip', color: TONES.red, priority: 'high' },
  { code: 1014, name: 'Survitesse en zone', category: 'geofence', icon: 'speedometer', color: TONES.red, priority: 'high' },
];

const byCode = new Map(ALL_ALARM_TYPES.map((type) => [type.code, type]));

export function getAlarmTypeByCode(code: number): AlarmType | undefined {
  return byCode.get(code);
}

/** Every category with its types, the empty one included, in the order of `CATEGORY_LABELS`. */
export function getAlarmsByCategory(): Record<AlarmCategory, AlarmType[]> {
  const categories = Object.keys(CATEGORY_LABELS) as AlarmCategory[];
  return Object.fromEntries(
    categories.map((category) => [category, ALL_ALARM_TYPES.filter((type) => type.category === category)]),
  ) as Record<AlarmCategory, AlarmType[]>;
}
