import { fields, flag, integer, isRecord, number, record, text } from '../server/read';
import { RequestFailed } from '../server/wire';

/** What the server says to a session check, a sign-in, a switch or a code. */
export type SignInReply = ReturnType<typeof readReply>;
const readReply = fields({
  success: flag,
  token: text,
  accid: integer,
  subid: (value) => integer(value, -1),
  username: text,
  company: text,
  partner: integer,
  sessionpartner: integer,
  pid: integer,
  psi: (value) => integer(value, -1),
  session: text,
  expire: readExpiry,
  /** Why a password was refused: "captcha", "expired" or another reason. */
  reason: text,
  /** Why a registered user's code was refused. */
  message: text,
  /** Why a code of the taxi service was refused. */
  msg: text,
});

/** -1 for no expiry, else the expiry date. */
export function readExpiry(value: unknown): number | string {
  return typeof value === 'string' ? value : number(value, -1);
}

export function readSignIn(reply: unknown): SignInReply {
  // A page that a network puts in the way does not say that the password is wrong.
  if (!isRecord(reply)) throw new RequestFailed('Server returned an error.');
  const read = readReply({ ...reply, reason: record(reply.errors).msg });
  return { ...read, success: read.success && read.token !== '' && read.accid > 0 };
}
