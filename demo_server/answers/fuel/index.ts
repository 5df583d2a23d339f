/*
 * Merges all fuel answers into one table. Monitoring, widgets and the installer's vehicles are
 * wrapped by `forClient`; catalogues, calibration and client lists stay outside it. `ofPlugIn`
 * makes the two monitoring plug-ins exclude each other.
 */
import { forClient } from '../../clients';
import { merge } from '../../context';
import { calibrationAnswers } from './calibration';
import { clientAnswers, installerAnswers } from './installer';
import { monitoring, ofPlugIn, reviewing } from './monitoring';
import { profileAnswers } from './profiles';
import { configAnswers } from './vehicle_config';
import { widgetAnswers } from './widget';

export const answers = merge(
  forClient(
    merge(
      ofPlugIn(true, merge(monitoring('IotManager'), reviewing, configAnswers)),
      ofPlugIn(false, monitoring('FuelManager')),
      widgetAnswers,
      installerAnswers,
    ),
  ),
  // An installer uses one catalogue for all clients.
  profileAnswers,
  calibrationAnswers,
  clientAnswers,
);
