/** How the hotline itself is reached. */
import { fields, number, rows, text } from '@/core/server/read';

import { readHotline, writeHotline } from './requests';

export type HotlineContactInfo = Omit<ReturnType<typeof readContact>, 'id'>;
const readContact = fields({
  id: number,
  phone1: text,
  phone2: text,
  /** Gets the server's own alerts by SMS. */
  phone3: text,
  /** One or more addresses, separated by commas. */
  email: text,
  /** An SMS engine's class, "" for none. */
  sms_gateway: text,
});

/** Null when the server has none yet. */
export async function getHotlineContact() {
  const [row] = rows(await readHotline('Contact', 'list'));
  return row ? readContact(row) : null;
}

export const saveHotlineContact = ({ phone1, phone2, phone3, email, sms_gateway }: HotlineContactInfo) =>
  writeHotline(
    'Contact',
    'update',
    { phone1, phone2, phone3, email, sms_gateway, gateway_id: 0 },
    { repeatable: true },
  );
