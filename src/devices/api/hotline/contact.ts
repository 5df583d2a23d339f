/** How the hotline itself is reached. */
import { number, rows, text } from '@/core/server/read';

import { readHotline, writeHotline } from './requests';

export interface HotlineContactInfo {
  phone1: string;
  phone2: string;
  /** Gets the server's own alerts by SMS. */
  phone3: string;
  /** One or more addresses, separated by commas. */
  email: string;
  /** The class of an `SmsEngine`, "" for none. */
  sms_gateway: string;
}

/** Null when the server has none yet. */
export async function getHotlineContact(): Promise<(HotlineContactInfo & { id: number }) | null> {
  const [row] = rows(await readHotline('Contact', 'list'));
  if (!row) return null;
  return {
    id: number(row.id),
    phone1: text(row.phone1),
    phone2: text(row.phone2),
    phone3: text(row.phone3),
    email: text(row.email),
    sms_gateway: text(row.sms_gateway),
  };
}

export const saveHotlineContact = ({ phone1, phone2, phone3, email, sms_gateway }: HotlineContactInfo) =>
  writeHotline(
    'Contact',
    'update',
    { phone1, phone2, phone3, email, sms_gateway, gateway_id: 0 },
    { repeatable: true },
  );
