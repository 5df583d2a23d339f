import { config } from '@/config';

/** Styles of the vector back-end. */
export const MAPLIBRE_STYLES = {
  standard: `${config.mapStyleServer}/styles/liberty`,
  light: `${config.mapStyleServer}/styles/positron`,
  dark: `${config.mapStyleServer}/styles/bright`,
};

/** The vector back-end has no aerial pictures. */
export const mapTypeRequiresGoogle = (mapType: string) => mapType === 'satellite' || mapType === 'hybrid';
