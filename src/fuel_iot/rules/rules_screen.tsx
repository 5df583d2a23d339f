import { announce } from '@/kit/pages/placeholder_screen';

export const IotRulesScreen = announce('Automation rules');
