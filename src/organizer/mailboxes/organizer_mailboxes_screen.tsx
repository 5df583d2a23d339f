import { announce } from '@/kit/pages/placeholder_screen';

export const OrganizerMailboxesScreen = announce('Mailboxes');
