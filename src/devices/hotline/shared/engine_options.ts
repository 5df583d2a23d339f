import { listSmsEngines } from '../../api/hotline/gateways';

/** What gateways and the hotline's own SMS are sent by. */
export const engineOptions = async () =>
  (await listSmsEngines()).map((engine) => ({ value: engine.class, name: engine.name || engine.class }));
