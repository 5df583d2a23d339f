import { announce } from '@/kit/pages/placeholder_screen';

export const SubUsersScreen = announce('Sub-users');
