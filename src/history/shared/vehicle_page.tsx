/*
 * Lays out a header with the caller's content below it. The header runs from the back button, over
 * the feature's icon and the vehicle's tag, to the caller's own buttons. It keeps no state, and
 * going back is left to onBack.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icon, type GlyphName } from '@/core/theme/icon';
import { VehicleTagComponent } from '@/fleet/shared/vehicle_tag';
import { IconButton, TEXT_SIZES, UI_GLYPHS, useTones } from '@/kit';
import { useInsets } from '@/kit/frame/insets';

interface VehiclePageProps {
  /** The feature's own sign. */
  icon: GlyphName;
  /**
   * Tints the icon only; the tag takes the theme's text colour.
   */
  color: string;
  tag: string;
  onBack: () => void;
  /** Buttons at the end of the header. */
  actions?: ReactNode;
  children: ReactNode;
}

/** A page about one vehicle, whose name is its title. */
export function VehiclePage({ icon, color, tag, onBack, actions, children }: VehiclePageProps) {
  const { colors } = useTones();
  // Applied as padding inside the header, so its background fills the inset at the top while the
  // buttons stay below it.
  const { top } = useInsets();
  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      <View
        style={[styles.header, { paddingTop: top, backgroundColor: colors.surface, borderBottomColor: colors.divider }]}
      >
        <IconButton glyph={UI_GLYPHS.back} label="Back" onPress={onBack} />
        <Icon name={icon} size={18} color={color} />
        <View accessibilityRole="header" style={styles.name}>
          <VehicleTagComponent tag={tag} style={styles.tag} color={colors.text} cameraIconSize={10} />
        </View>
        {actions}
      </View>
      {children}
    </View>
  );
}

/**
 * With flex 1 and minWidth 0 the name takes the free width and can also shrink, so a long tag does
 * not push the actions off the edge.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  name: { flex: 1, minWidth: 0, minHeight: 52, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 8 },
  tag: { fontSize: TEXT_SIZES.body, fontWeight: 'bold' },
});
