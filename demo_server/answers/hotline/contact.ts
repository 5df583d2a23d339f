/*
 * Shows and replaces the hotline's contact details, one record per world.
 */
import { refused, type Answers } from '../../context';
import { perWorld } from '../../world/kept';
import { DONE, managing } from '../messaging/records';
import { engines } from './gateways';

const contactOf = perWorld(() => ({
  id: 1,
  phone1: '+237233400100',
  phone2: '+237690000001',
  phone3: '+237677400199',
  email: 'hotline@platform.example, night.desk@platform.example',
  sms_gateway: 'LaguneHttp',
}));

export const contactAnswers: Answers = {
  'plug/Contact/list': managing(({ world }) => ({ rows: [{ ...contactOf(world) }] })),
  'plug/Contact/update': managing(({ world, params }) => {
    // A field that is not sent is emptied, so the form must send them all.
    const { phone1 = '', phone2 = '', phone3 = '', email = '', sms_gateway = '' } = params;
    // An empty engine is accepted; any other must be the class of a known one.
    if (sms_gateway && !engines.some((engine) => engine.class === sms_gateway)) return refused('Unknown SMS engine.');
    Object.assign(contactOf(world), { phone1, phone2, phone3, email, sms_gateway });
    return DONE;
  }),
};
