import { flag, integer, isRecord, number, text } from '../server/read';

/** What the server says to a session check, a sign-in, a switch or a code. */
export interface SignInReply {
  success: boolean;
  token: string;
  accid: number;
  subid: number;
  username: string;
  company: string;
  partner: number;
  sessionpartner: number;
  pid: number;
  psi: number;
  session: string;
  expire: number | string;
  /** Why a password was refused: "captcha", "expired" or another reason. */
  reason: string;
  /** Why a registered user's code was refused. */
  message: string;
  /** Why a code of the taxi service was refused. */
  msg: string;
}

export function readSignIn(reply: unknown): SignInReply {
  // A page that a network puts in the way does not say that the password is wrong.
  if (!isRecord(reply)) throw new Error('The reply says nothing of a sign-in');
  const token = text(reply.token);
  const accid = integer(reply.accid);
  return {
    success: flag(reply.success) && token !== '' && accid > 0,
    token,
    accid,
    subid: integer(reply.subid, -1),
    username: text(reply.username),
    company: text(reply.company),
    partner: integer(reply.partner),
    sessionpartner: integer(reply.sessionpartner),
    pid: integer(reply.pid),
    psi: integer(reply.psi, -1),
    session: text(reply.session),
    expire: typeof reply.expire === 'string' ? reply.expire : number(reply.expire, -1),
    reason: isRecord(reply.errors) ? text(reply.errors.msg) : '',
    message: text(reply.message),
    msg: text(reply.msg),
  };
}
