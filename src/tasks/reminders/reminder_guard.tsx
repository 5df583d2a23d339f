import { useEffect, useRef } from 'react';

import { onSignOut } from '@/core/session/auth_api';
import { useAuth } from '@/core/session/session';

import { cancelAllTaskReminders } from './task_reminders';

/** Reminders outlive the application, and so the calendar that set them: they go with the user whose tasks they name. */
export function ReminderGuard() {
  const { user } = useAuth();
  const whose = user && `${user.accid} ${user.subid}`;
  const former = useRef(whose);
  useEffect(() => {
    // A start finds nobody before it finds the user who set them.
    if (former.current && former.current !== whose) void cancelAllTaskReminders();
    former.current = whose;
  }, [whose]);
  // A sign-out can wait long for the server before the user is gone.
  useEffect(() => onSignOut(() => void cancelAllTaskReminders()), []);
  return null;
}
