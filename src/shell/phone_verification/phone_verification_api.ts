import type { TextKey } from '@/core/i18n';
import type { Translate } from '@/core/i18n';
import { ask, askOnce } from '@/core/server/ask';
import { flag, record, text } from '@/core/server/read';
import { answered } from '@/core/server/replies';

export interface PhoneStatus {
  success: true;
  phone: string;
  verified: boolean;
}

export interface PhoneReply {
  success: boolean;
  /** Why not: see `mapError`. */
  message: string;
  /** How the code was sent. */
  channel: string;
}

/** Null when the server cannot or will not tell; it never fails. */
export async function getPhoneStatus(asked = ask): Promise<PhoneStatus | null> {
  try {
    const reply = record(await asked({ sys: 'PhoneVerify', task: 'status' }));
    return flag(reply.success) ? { success: true, phone: text(reply.phone), verified: flag(reply.verified) } : null;
  } catch {
    return null;
  }
}

/** Never sent twice by itself: the second message would make the first code worthless. */
export async function requestPhoneOTP(phone: string, hash?: string): Promise<PhoneReply> {
  return readReply(answered(await askOnce({ sys: 'PhoneVerify', task: 'request', phone, hash: hash || undefined })));
}

/** A code works once. Where its answer was lost, or it came twice, the server knows whether the number is verified. */
export async function verifyPhoneOTP(phone: string, code: string): Promise<PhoneReply> {
  try {
    const reply = readReply(answered(await askOnce({ sys: 'PhoneVerify', task: 'verify', phone, code })));
    if (reply.message !== 'NO_CODE_REQUESTED' || !(await isVerified(phone))) return reply;
  } catch (failure) {
    if (!(await isVerified(phone))) throw failure;
  }
  return { success: true, message: '', channel: '' };
}

async function isVerified(phone: string) {
  const status = await getPhoneStatus();
  return status !== null && status.verified && isSameNumber(status.phone, phone);
}

/** Both may have the country's digits, or one of them alone. */
function isSameNumber(known: string, phone: string) {
  const digits = known.replace(/\D/g, '');
  return digits !== '' && (phone.endsWith(digits) || digits.endsWith(phone));
}

function readReply(reply: unknown): PhoneReply {
  const { success, message, channel } = record(reply);
  return { success: flag(success), message: text(message), channel: text(channel) };
}

const REFUSALS = new Map<string, TextKey>([
  ['INVALID_PHONE', 'Invalid number'],
  ['PHONE_IN_USE', 'This number is already used by another account'],
  ['RATE_LIMIT', 'Too many requests, try again in a few minutes'],
  ['INVALID_PARAMS', 'Invalid parameters'],
  ['NO_CODE_REQUESTED', 'No code requested, resend a code'],
  ['CODE_EXPIRED', 'Code expired, resend a code'],
  ['INVALID_CODE', 'Incorrect code'],
  ['TOO_MANY_ATTEMPTS', 'Too many attempts, resend a code'],
  ['NOT_AUTHENTICATED', 'Session expired'],
  ['SERVER_ERROR', 'Server error, try again'],
]);

/** What the user is told for the server's word; one that is not known is shown as it came. */
export function mapError(code: string, t: Translate): string {
  const known = REFUSALS.get(code);
  return known ? t(known) : code || t('Operation failed');
}
