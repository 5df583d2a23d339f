/** What a telematics partner sells. With these prices the VAT is a whole amount, also after a tenth is taken off. */
export interface Product {
  id: number;
  code: string;
  name: string;
  /** In FCFA before tax: for a piece, or for a vehicle and month. */
  price: number;
  /** "P" by piece, "M" by month, "V" by vehicle, "I" installation. */
  mode: Mode;
}

export type Mode = 'P' | 'M' | 'V' | 'I';

const product = (id: number, code: string, name: string, price: number, mode: Mode): Product => ({
  id,
  code,
  name,
  price,
  mode,
});

export const CATALOGUE = {
  tracking: product(1, 'ABO-GPS', 'Abonnement suivi GPS', 8000, 'M'),
  fuelTracking: product(2, 'ABO-CARB', 'Abonnement suivi carburant', 4000, 'M'),
  cameraTracking: product(3, 'ABO-CAM', 'Abonnement caméra embarquée', 16_000, 'M'),
  tracker: product(4, 'GPS-4G', 'Boîtier GPS 4G', 60_000, 'P'),
  camera: product(5, 'CAM-2V', 'Caméra embarquée 2 voies', 140_000, 'P'),
  probe: product(6, 'SONDE-C', 'Sonde de carburant', 120_000, 'P'),
  sim: product(7, 'SIM', 'Carte SIM M2M', 4000, 'P'),
  installation: product(8, 'INST', 'Installation et mise en service', 12_000, 'I'),
  calibration: product(9, 'CALIB', 'Calibrage du réservoir', 20_000, 'V'),
  cutOff: product(10, 'RELAIS', 'Relais de coupure moteur', 16_000, 'V'),
  badge: product(11, 'RFID', 'Badge chauffeur RFID', 4000, 'P'),
  transfer: product(12, 'TRANSF', 'Transfert du boîtier vers un autre véhicule', 20_000, 'V'),
  training: product(13, 'FORM', 'Driver training, half a day', 80_000, 'P'),
} as const;
