import { useEffect, useState } from 'react';

import { readTextsAhead } from '@/core/i18n';
import { holdRequests } from '@/core/server/wire';
import { readSessionAhead } from '@/core/session/session';
import { SESSION_RECORD } from '@/core/session/session_record';
import { endReadAhead, readAhead } from '@/core/state/stored_text';
import { readThemeAhead } from '@/core/theme/theme';
import { loadScreen } from '@/kit/pages/lazy_screen';

import { loadUserMode } from '../home/user_mode';
import { userPages } from '../navigator/user_pages_entry';
import { shellTabs } from '../own_routes';
import { readMapChoiceAhead } from './map_provider';

/**
 * A slow server that is asked who is signed in, a storage that hangs or a bad network do not keep the window empty for
 * longer.
 */
const LONGEST_WAIT = 1500;

/** A frame or two. */
const DRAWN_AFTER = 30;

/** Usually enough for the sign-in page. */
const GUEST_WAIT = 150;

let read: Promise<unknown> | undefined;
let letRequestsGo = () => {};

/**
 * Reads at once, side by side, whatever decides how the first picture looks. Each provider would read its own part as
 * well, but only after the one around it, and the whole tree would be drawn again for each of them.
 */
export function readFirstPicture() {
  const longest = new Promise<void>((done) => setTimeout(done, LONGEST_WAIT));
  // A phone also starts the application without a window.
  holdRequests(Promise.race([new Promise<void>((done) => (letRequestsGo = done)), longest]));
  const parts = [
    readTextsAhead(),
    readThemeAhead(),
    readMapChoiceAhead(),
    readSessionAhead(),
    loadUserMode(),
    // Without a record it may take the server to say who is signed in.
    readAhead(SESSION_RECORD).then(async (session) => {
      if (session) await loadFirstPages();
      else setTimeout(letRequestsGo, GUEST_WAIT);
    }),
  ];
  read = Promise.race([Promise.allSettled(parts), longest]);
  return read;
}

const loadFirstPages = () => Promise.all([loadScreen(userPages), loadScreen(shellTabs.Home)]);

/** Whether the picture can be drawn, and whether it has been. */
export function useFirstPicture() {
  const [state, setState] = useState({ isRead: false, isDrawn: false });
  const { isRead } = state;
  useEffect(() => {
    (read ?? readFirstPicture()).then(() => setState({ isRead: true, isDrawn: false }));
  }, []);
  useEffect(() => {
    if (!isRead) return;
    endReadAhead();
    const timer = setTimeout(() => {
      letRequestsGo();
      setState({ isRead: true, isDrawn: true });
    }, DRAWN_AFTER);
    return () => clearTimeout(timer);
  }, [isRead]);
  return state;
}
