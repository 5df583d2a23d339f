import type { GlyphName } from '@/core/theme/icon';
import { TONES } from '@/core/theme/tones';

export interface AlarmCodeMeta {
  label: string;
  severity: keyof typeof SEVERITY_COLORS;
  glyph: GlyphName;
}

export const SEVERITY_COLORS = { critical: TONES.red, warning: TONES.amber, info: '#0ea5e9' };

const of =
  (severity: AlarmCodeMeta['severity']) =>
  (label: string, glyph: GlyphName = 'warning'): AlarmCodeMeta => ({ label, severity, glyph });
const critical = of('critical');
const warning = of('warning');
const info = of('info');

/** What trackers report, in the words of those who install them; the users' alarm types are named for drivers. */
const ALARM_CODES: Readonly<Record<number, AlarmCodeMeta>> = {
  200: critical('Coupure secteur', 'power'),
  201: warning('Sur batterie de secours', 'power'),
  202: critical('Sabotage antenne GPS', 'satellite'),
  203: critical('Sabotage antenne GSM', 'signal'),
  204: warning('Signal GPS perdu', 'satellite'),
  208: critical('Brouillage GSM (jamming)', 'signal'),
  209: info('Signal GPS récupéré', 'satellite'),
  210: critical('Sabotage device'),
  219: critical('Batterie critique', 'power'),
  220: warning('Alim externe faible', 'power'),
  300: critical('Choc / impact'),
  301: warning('Survitesse', 'meter'),
  302: info('Ralenti prolongé', 'meter'),
  303: critical('Remorquage', 'road-truck'),
  304: warning('Freinage brusque', 'meter'),
  305: warning('Accélération brusque', 'meter'),
  306: warning('Virage brusque', 'meter'),
  307: critical('SOS / Panic', 'bell1'),
  308: warning('Ceinture non bouclée'),
  313: critical('Hijack activé'),
  315: critical('Hijacking détecté'),
  318: warning('Fatigue conducteur'),
  321: critical('Retournement (rollover)'),
  322: warning('Porte ouverte en roulant'),
  323: critical('Véhicule volé'),
  324: critical('Accident détecté'),
  400: warning('Sur-régime moteur', 'meter'),
  401: warning('Niveau carburant bas', 'power'),
  402: critical('Surchauffe moteur'),
  405: warning('Chute rapide carburant', 'power'),
  412: critical('Vol de carburant'),
  413: critical('Panne moteur'),
  503: info('Début de trajet', 'road-truck'),
  504: info('Fin de trajet', 'road-truck'),
  505: info('Démarrage moteur', 'power'),
  506: info('Arrêt moteur', 'power'),
  507: info('Contact ON (ACC)', 'power'),
  508: info('Contact OFF (ACC)', 'power'),
  509: info('Badge RFID lu', 'user'),
  517: info('Vibration détectée'),
  558: warning('Porte ouverte'),
  561: info('Porte fermée'),
  562: info('Charge démarrée', 'power'),
  585: warning('Changement de SIM', 'simcard'),
  1004: info('Entrée géozone', 'location'),
  1005: warning('Sortie géozone', 'location'),
  1008: warning('Coffre ouvert'),
  1009: warning('Capot ouvert'),
  1014: warning('Survitesse en zone', 'meter'),
};

/** A code that has no name of its own is told by its number. */
export const alarmMeta = (code: number): AlarmCodeMeta => ALARM_CODES[code] ?? info(`Événement ${code}`);

export const isKnownAlarm = (code: number) => code in ALARM_CODES;
