/*
 * Joins the answers of the four tracker sections into one table for the server.
 */
import { merge } from '../../context';
import * as catalog from './catalog';
import * as fleet from './fleet';
import * as profiles from './profiles';
import * as vehicleEdit from './vehicle_edit';

export const answers = merge(catalog.answers, fleet.answers, profiles.answers, vehicleEdit.answers);
