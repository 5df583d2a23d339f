/** The code and the speed are asked about before it. */
export const ENGINE_OFF = 'ENGINE_OFF';

export interface UcmCommand {
  cmd: string;
  name: string;
  category: string;
  /** The names of its parameters, separated by commas. */
  params: string;
  /** Asked about before it is sent. */
  dangerous: boolean;
}

const row = (category: string, cmd: string, name: string, params = '', dangerous = false): UcmCommand => ({
  cmd,
  name,
  category,
  params,
  dangerous,
});

/** What every kind of device understands, in the words of its makers' common language. */
export const UCM_COMMANDS: readonly UcmCommand[] = [
  row('TRACKING', 'LOCATE', 'Localiser'),
  row('TRACKING', 'TRACK_START', 'Tracking ON', 'interval'),
  row('TRACKING', 'TRACK_STOP', 'Tracking OFF'),
  row('TRACKING', 'STATUS', 'Status complet'),
  row('ENGINE', ENGINE_OFF, '⚠ Couper moteur', '', true),
  row('ENGINE', 'ENGINE_ON', 'Rétablir moteur'),
  row('ENGINE', 'OUTPUT_SET', 'Sortie digitale', 'n,state'),
  row('MEDIA', 'PHOTO', 'Capturer photo', 'channel'),
  row('MEDIA', 'LIVE_START', 'Stream live', 'channel'),
  row('MEDIA', 'LIVE_STOP', 'Arrêter live'),
  row('MEDIA', 'PLAYBACK_START', 'Playback vidéo', 'start,end,channel'),
  row('MEDIA', 'PLAYBACK_STOP', 'Arrêter playback'),
  row('MEDIA', 'PLAYBACK_CONTROL', 'Contrôle playback', 'action,speed'),
  row('MEDIA', 'VIDEO_TIMELINE', 'Liste fichiers'),
  row('VEHICLE', 'SPEED_LIMIT', 'Limite vitesse', 'kmh'),
  row('VEHICLE', 'ODOMETER_SET', 'Odomètre', 'km'),
  row('SAFETY', 'ADAS_ON', 'ADAS ON'),
  row('SAFETY', 'ADAS_OFF', 'ADAS OFF'),
  row('SAFETY', 'DMS_ON', 'DMS ON'),
  row('SAFETY', 'DMS_OFF', 'DMS OFF'),
  row('DEVICE', 'VERSION', 'Version firmware'),
  row('DEVICE', 'REBOOT', 'Redémarrer', '', true),
  row('DEVICE', 'CONFIG_PUSH', 'Pousser config', '', true),
  row('DEVICE', 'VOLUME', 'Volume', 'level'),
  row('DEVICE', 'APN', 'Config APN', 'name'),
  row('DEVICE', 'FACTORY_RESET', '⚠ Reset usine', '', true),
  row('DRIVER', 'DRIVER_BADGES_PUSH', 'Pousser badges'),
  row('RAW', 'RAW_TEXT', 'Commande brute', 'text'),
];

export interface SysCommand {
  /** The console line itself. */
  cmd: string;
  name: string;
  /** Offered to the operator's account alone. */
  adminOnly: boolean;
  /** It touches all trackers or deletes something: asked about first. */
  dangerous?: boolean;
}

export const SYS_COMMANDS: readonly SysCommand[] = [
  { cmd: 'MPOOL', name: '[MPOOL] Liste des serveurs', adminOnly: false },
  { cmd: 'MRAM', name: '[RAM] État mémoire', adminOnly: false },
  { cmd: 'MTASKS', name: '[TASKS] Tâches en arrière-plan', adminOnly: false },
  { cmd: 'MCOUNT', name: '[COUNT] Comptes connectés', adminOnly: false },
  { cmd: 'MUSERS', name: '[CLIENTS] Liste', adminOnly: false },
  { cmd: 'MDRIVERS', name: '[GPS_DRIVERS] Liste', adminOnly: false },
  { cmd: 'MAIRTIME', name: '[AIRTIME] À recharger', adminOnly: false },
  { cmd: 'MSAT', name: '[SAT] Localisation satellite', adminOnly: false },
  { cmd: 'MGETERRORS', name: '[GET_ERRORS] Logs système', adminOnly: false },
  { cmd: 'MDEBUGMODE;1', name: '[DEBUG] Activer debug plateforme', adminOnly: true },
  { cmd: 'MDEBUGMODE;0', name: '[DEBUG] Désactiver debug plateforme', adminOnly: true },
  { cmd: 'MREBOOTALL', name: '[REBOOT_ALL] Tous les devices', adminOnly: true, dangerous: true },
  { cmd: 'MREBUILD', name: '[REBUILD] Odomètre', adminOnly: true, dangerous: true },
  { cmd: 'MRESET', name: '[RESET] Tous les liens socket', adminOnly: true, dangerous: true },
  { cmd: 'MPURGEACCOUNTS', name: '[PURGE] Supprimer tous les logs', adminOnly: true, dangerous: true },
  { cmd: 'MZAPERRORS', name: '[DELETE_ERRORS] Vider les logs', adminOnly: true, dangerous: true },
];
