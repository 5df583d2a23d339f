import { TONES } from '@/core/theme/tones';

export const MSG_ACCENT = '#00a1f1';

export const MSG_COLORS = {
  /** The six screens, as the menus and the favourites show them. */
  maillist: '#495057',
  mailreport: '#17a2b8',
  popmessages: '#007bff',
  sendsms: '#fd7e14',
  smsalert: '#dc3545',
  smstracking: '#28a745',
  /** A pill that only informs. */
  plain: '#6b7280',
  /** What is switched off, or not set. */
  off: TONES.gray,
} as const;

export const MSG_GLYPHS = {
  maillist: 'ellipsis',
  mailreport: 'mail_report',
  popmessages: 'pop_message',
  sendsms: 'send_sms',
  smsalert: 'xsms2',
  smstracking: 'sms_tracking',
  mail: 'mail',
  bell: 'bell1',
  send: 'paperplane',
  vehicle: 'deliveryroadtransporttransportationtruckvehic',
} as const;
