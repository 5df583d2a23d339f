import { announce } from '@/kit/pages/placeholder_screen';

export const IotJournalScreen = announce('Rule journal');
