export type Kind =
  | 'text'
  | 'place'
  | 'count'
  | 'km'
  | 'speed'
  | 'liters'
  | 'percent'
  | 'degrees'
  | 'force'
  | 'duration'
  | 'date'
  | 'moment'
  | 'time'
  | 'yesNo';

type Entry = readonly [kind: Kind, english: string, french: string, total?: 'sum' | 'max' | 'mean'];

/** The platform's column keys. Its clients know them, and have labels and formats of their own for each. */
const TABLE = {
  tag: ['text', 'Vehicle', 'Véhicule'],
  group_name: ['text', 'Group', 'Groupe'],
  driver: ['text', 'Driver', 'Conducteur'],
  driverid: ['text', 'Badge no.', 'N° de badge'],
  trailername: ['text', 'Trailer', 'Remorque'],
  model: ['text', 'Model', 'Modèle'],
  phoneno: ['text', 'Phone', 'Téléphone'],
  stsicon: ['text', 'Status', 'État'],
  zone: ['text', 'Zone', 'Zone'],
  zone_out: ['text', 'Zone left', 'Zone quittée'],
  zone_in: ['text', 'Zone reached', 'Zone atteinte'],
  month: ['text', 'Month', 'Mois'],
  info: ['text', 'Information', 'Information'],
  alarm: ['place', 'Alarm', 'Alarme'],
  rule: ['place', 'Rule', 'Règle'],
  way: ['place', 'Waypoint', 'Point d’intérêt'],
  details: ['place', 'Details', 'Détails'],
  address: ['place', 'Address', 'Adresse'],
  location: ['place', 'Place', 'Lieu'],
  last_location: ['place', 'Last place', 'Dernier lieu'],
  str_loc: ['place', 'From', 'Lieu de départ'],
  stp_loc: ['place', 'To', 'Lieu d’arrivée'],

  day: ['date', 'Day', 'Jour'],
  dcreated: ['date', 'Created', 'Créé le'],
  date_disabled: ['date', 'Deactivated', 'Désactivé le'],
  date: ['moment', 'Date', 'Date'],
  start_date: ['moment', 'Start', 'Début'],
  end_date: ['moment', 'End', 'Fin'],
  datein: ['moment', 'Arrived', 'Arrivée'],
  dateout: ['moment', 'Left', 'Départ'],
  dattach: ['moment', 'Coupled', 'Attelée le'],
  ddetach: ['moment', 'Unhitched', 'Dételée le'],
  lastconnect: ['moment', 'Last heard', 'Dernier contact'],
  str_time: ['time', 'Start', 'Début'],
  stp_time: ['time', 'End', 'Fin'],
  trip_dur: ['duration', 'Driving', 'Conduite', 'sum'],
  stp_dur: ['duration', 'Stopped', 'Arrêt', 'sum'],
  duration: ['duration', 'Duration', 'Durée', 'sum'],
  delayin: ['duration', 'Time in zone', 'Temps en zone', 'sum'],
  ndelay: ['duration', 'Time allowed', 'Temps permis'],

  dist: ['km', 'Distance', 'Distance', 'sum'],
  odo: ['km', 'Odometer', 'Compteur'],
  str_odo: ['km', 'Odometer at start', 'Compteur au départ'],
  stp_odo: ['km', 'Odometer at end', 'Compteur à l’arrivée'],
  speed: ['speed', 'Speed', 'Vitesse'],
  splimit: ['speed', 'Limit', 'Limite'],
  avgsp: ['speed', 'Average speed', 'Vitesse moyenne'],
  max_sp: ['speed', 'Top speed', 'Vitesse max.', 'max'],
  fuel_used: ['liters', 'Fuel used', 'Consommé', 'sum'],
  refill: ['liters', 'Refilled', 'Pleins', 'sum'],
  volume: ['liters', 'In the tank', 'En réservoir'],
  level: ['percent', 'Level', 'Niveau'],
  score: ['percent', 'Score', 'Note', 'mean'],
  lat: ['degrees', 'Latitude', 'Latitude'],
  lng: ['degrees', 'Longitude', 'Longitude'],
  x: ['force', 'Lengthwise', 'Choc longitudinal'],
  y: ['force', 'Sideways', 'Choc latéral'],
  connected: ['yesNo', 'Online', 'En ligne'],

  index: ['count', 'No.', 'N°'],
  days: ['count', 'Days', 'Jours'],
  lastconnectd: ['count', 'Days silent', 'Jours de silence'],
  trips: ['count', 'Trips', 'Trajets', 'sum'],
  cnt: ['count', 'Count', 'Nombre', 'sum'],
  stp_waypoints: ['count', 'Visits', 'Visites', 'sum'],
  alarms: ['count', 'Alarms', 'Alarmes', 'sum'],
  overspeed: ['count', 'Speeding', 'Excès de vitesse', 'sum'],
  braking: ['count', 'Harsh braking', 'Freinages', 'sum'],
  accel: ['count', 'Harsh starts', 'Accél. brusques', 'sum'],
  cornering: ['count', 'Harsh turns', 'Virages', 'sum'],
  idling: ['count', 'Idling', 'Ralentis', 'sum'],
  impact: ['count', 'Impacts', 'Chocs', 'sum'],
  adrv: ['count', 'Camera alarms', 'Alarmes caméra', 'sum'],
  log_count: ['count', 'Positions', 'Positions', 'sum'],
  max_daylog: ['count', 'Most in a day', 'Max. par jour', 'max'],
} as const satisfies Record<string, Entry>;

export type Column = keyof typeof TABLE;
export const COLUMNS: Record<Column, Entry> = TABLE;

export const kindOf = (column: Column) => COLUMNS[column][0];
