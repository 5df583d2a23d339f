import { announce } from '@/kit/pages/placeholder_screen';

export const WsDebugScreen = announce('WebSocket Debug');
