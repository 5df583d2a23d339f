import { api } from '@/core/http';
import { flag, record, text } from '@/core/read';

export interface PhoneStatus {
  success: true;
  phone: string;
  verified: boolean;
}

/** Null when the server cannot or will not tell; it never fails. */
export async function getPhoneStatus(): Promise<PhoneStatus | null> {
  try {
    const reply = record((await api.get('', { params: { sys: 'PhoneVerify', task: 'status' } })).data);
    return flag(reply.success) ? { success: true, phone: text(reply.phone), verified: flag(reply.verified) } : null;
  } catch {
    return null;
  }
}
