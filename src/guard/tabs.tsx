import { PlaceholderHome } from '@/kit/pages/placeholder_screen';

/** Holds the place of the guard's tabs, and of the page for accounts that may not use them. */
export const GuardTabNavigator = () => <PlaceholderHome title="Patrova" glyph="guardprotectionsecurityshield" />;
