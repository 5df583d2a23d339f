/*
 * Declares what a host can hand to the vehicle sheet: the record, and optional callbacks that
 * mostly take that record, while the alert one takes a bare position.
 */
import type { VehicleRecord } from '../../api/vehicles';

export interface VehicleInfoSheetProps {
  /** None draws nothing. */
  vehicle?: VehicleRecord | null;
  onClose?: () => void;
  onCenter?: (vehicle: VehicleRecord) => void;
  onFollow?: (vehicle: VehicleRecord) => void;
  onTrace?: (vehicle: VehicleRecord) => void;
  onCamera?: (vehicle: VehicleRecord) => void;
  onDetail?: (vehicle: VehicleRecord) => void;
  onShowAlert?: (latitude: number, longitude: number) => void;
}

export function VehicleInfoSheet(_props: VehicleInfoSheetProps) {
  return null;
}
