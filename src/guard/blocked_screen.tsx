import { PlaceholderHome } from '@/kit/pages/placeholder_screen';

import { PV_GLYPHS } from './kit';

export const BlockedScreen = () => <PlaceholderHome title="Patrova" glyph={PV_GLYPHS.shield} />;
