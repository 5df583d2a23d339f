import { useEffect, useRef } from 'react';

import { onSignOut } from '@/core/session/auth_api';
import { useAuth } from '@/core/session/session';

import { cancelAllTaskReminders } from './task_reminders';

/** Reminders outlive the application, and so the calendar that set them: they go with the user whose tasks they name. */
export function ReminderGuard() {
  const { user, initialized } = useAuth();
  const whose = user ? `${user.accid} ${user.subid}` : 'nobody';
  const former = useRef(whose);
  useEffect(() => {
    // A start has nobody until the kept session has been read. It may turn out to have ended meanwhile.
    if (!initialized) return;
    if (!user || (former.current !== 'nobody' && former.current !== whose)) void cancelAllTaskReminders();
    former.current = whose;
  }, [user, whose, initialized]);
  // A sign-out can wait long for the server before the user is gone.
  useEffect(() => onSignOut(() => void cancelAllTaskReminders()), []);
  return null;
}
