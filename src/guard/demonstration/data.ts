/** Made-up patrols, for whoever wants to see the guard's application. */
import { table } from '@/core/text/table';

import type { Checkpoint, GuardInstruction, IncidentCategory, PatrolTemplate, ScanMethod } from '../api/records';
import { codeHash } from '../checkpoints/codes';

export const SITES = [
  { id: '11111111-1111-4111-8111-111111111111', name: 'Entrepôt Bonabéri', lat: 4.0435, lng: 9.6932, radius_m: 120 },
  {
    id: '22222222-2222-4222-8222-222222222222',
    name: 'Résidence Les Palmiers',
    lat: 4.0302,
    lng: 9.6953,
    radius_m: 150,
  },
] as const;

const idOf = (number: string) => `c0000000-0000-4000-8000-0000000000${number}`;

type Seed = readonly [number: string, name: string, kind: ScanMethod, lat: number, lng: number, task?: string];

const PERIMETER: readonly Seed[] = [
  ['01', 'Portail principal', 'NFC', 4.0435, 9.6932, 'Portail fermé et cadenassé ?'],
  ['02', 'Parking arrière', 'QR', 4.0438, 9.6936],
  ['03', 'Local groupe électrogène', 'NFC', 4.0432, 9.6938, 'Niveau gasoil visible ?'],
  ['04', 'Salle des coffres (couloir)', 'QR', 4.0434, 9.693],
];
const SHARED_PARTS: readonly Seed[] = [
  ['11', 'Hall bâtiment A', 'QR', 4.0302, 9.6953],
  ['12', 'Piscine', 'NFC', 4.0305, 9.6956],
];

const TAGS = table<string>({ '01': '01', '03': '03', '12': '02' });

const codeOf = ([number, , kind]: Seed) => ({
  method: kind,
  code: kind === 'NFC' ? `04A37F5C${TAGS[number]}` : `PV1:${idOf(number)}:5a1e7c0de2b4f689`,
});

/** What scanning each checkpoint gives, by the checkpoint's id. */
export const DEMO_CODES = table<{ method: ScanMethod; code: string }>(
  Object.fromEntries([...PERIMETER, ...SHARED_PARTS].map((seed) => [idOf(seed[0]), codeOf(seed)])),
);

const checkpoints = (seeds: readonly Seed[]): Checkpoint[] =>
  seeds.map((seed, index) => {
    const [number, name, kind, lat, lng, task = null] = seed;
    const { method, code } = codeOf(seed);
    const place = { position: index + 1, lat, lng, radius_m: 40 };
    return { id: idOf(number), name, kind, ...place, task, code_hash: codeHash(method, code) };
  });

const siteOf = ({ id, name }: (typeof SITES)[number]) => ({ id, name });

export const TEMPLATES: readonly PatrolTemplate[] = [
  {
    id: 'aaaaaaaa-0000-4000-8000-000000000001',
    name: 'Ronde de nuit — périmètre',
    site: siteOf(SITES[0]),
    mode: 'ORDERED',
    window_start: '19:00',
    window_end: '06:00',
    min_duration_s: 600,
    max_duration_s: 3600,
    min_gap_s: 30,
    version: 3,
    checkpoints: checkpoints(PERIMETER),
  },
  {
    id: 'aaaaaaaa-0000-4000-8000-000000000002',
    name: 'Tour libre — parties communes',
    site: siteOf(SITES[1]),
    mode: 'FREE',
    window_start: null,
    window_end: null,
    min_duration_s: null,
    max_duration_s: null,
    min_gap_s: 10,
    version: 1,
    checkpoints: checkpoints(SHARED_PARTS),
  },
];

export const postOrders = (updated_at: string): GuardInstruction[] => [
  {
    id: 'i1',
    site: siteOf(SITES[0]),
    title: 'Contrôle des badges visiteurs',
    body: 'Tout visiteur doit présenter une pièce d’identité et recevoir un badge temporaire. Noter l’heure d’entrée et de sortie dans la main courante.',
    version: 2,
    updated_at,
    acknowledged: false,
  },
  {
    id: 'i2',
    site: siteOf(SITES[0]),
    title: 'Coupure électrique',
    body: 'En cas de coupure : vérifier le démarrage du groupe sous 2 minutes, sinon appeler le centre.',
    version: 1,
    updated_at,
    acknowledged: true,
  },
];

export const CATEGORIES: readonly IncidentCategory[] = [
  { code: 'INTRUSION', label: 'Intrusion', severity: 'CRITICAL' },
  { code: 'THEFT', label: 'Vol', severity: 'HIGH' },
  { code: 'FIRE', label: 'Incendie', severity: 'CRITICAL' },
  { code: 'ACCIDENT', label: 'Accident', severity: 'HIGH' },
  { code: 'VISIT', label: 'Visite', severity: 'INFO' },
  { code: 'FAILURE', label: 'Panne', severity: 'MEDIUM' },
  { code: 'OPEN_DOOR', label: 'Porte ouverte', severity: 'MEDIUM' },
  { code: 'CONFLICT', label: 'Conflit', severity: 'HIGH' },
  { code: 'MEDICAL', label: 'Médical', severity: 'HIGH' },
  { code: 'OTHER', label: 'Autre', severity: 'LOW' },
];

export const PERSON = { id: 'p1', name: 'Emmanuel Tchakounté', badge: 'AG-0417', role: 'GUARD' };
export const TENANT = {
  name: 'Vigilance (démonstration)',
  timezone: 'Africa/Douala',
  control_phone: '+237 690 00 03 00',
};
