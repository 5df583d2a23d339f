import { announce } from '@/kit/pages/placeholder_screen';

export const GeozoneCreateScreen = announce('New geozone');
