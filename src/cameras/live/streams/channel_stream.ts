import { config } from '@/config';
import type { TextKey } from '@/core/i18n';

import { relayUrls } from '../../api/relay';

/** One channel as the screen draws it. Its texts are English, translated there. */
export interface ChannelStream {
  status: 'idle' | 'starting' | 'loading' | 'playing' | 'error' | 'offline';
  flvUrl: string;
  /** The relay that carries the stream; may be empty. */
  server: string;
  error: string;
  /** How far the start has come; `count` stands behind it, in parentheses. */
  message?: { text: TextKey; count?: string };
  audioCodec: string | null;
  dar: string | null;
  /** Nothing new has come for some seconds, so that the picture is no longer live. */
  isStill?: boolean;
}

export const IDLE: ChannelStream = { status: 'idle', flvUrl: '', server: '', error: '', audioCodec: null, dar: null };

export const hasPlayer = ({ status }: ChannelStream) => status === 'loading' || status === 'playing';
export const isLive = (stream: ChannelStream) => hasPlayer(stream) && !stream.isStill;
export const isActive = (stream: ChannelStream) => stream.status === 'starting' || hasPlayer(stream);

export interface PlayUrls {
  flv: string;
  server: string;
}

/** Of a start reply or a notice. A complete address is not followed: every stream comes by way of the main server. */
export function buildPlayUrls(told: { server: string; flvUrl: string }, channel: number, imei: string): PlayUrls {
  const { server, flvUrl } = told;
  return {
    flv: flvUrl.startsWith('/') ? config.mainServer + flvUrl : relayUrls(server || 'local', channel, imei).flv,
    server: server || (/\/video\/([^/]+)\/live\//.exec(flvUrl)?.[1] ?? ''),
  };
}
