import { merge } from '../../context';
import * as vehicleEdit from './vehicle_edit';

export const answers = merge(vehicleEdit.answers);
