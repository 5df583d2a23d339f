import type { ComponentProps } from 'react';
import { Modal, StyleSheet, View } from 'react-native';

import { useT } from '@/core/i18n';
import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import { IconButton, Text, UI_GLYPHS, useTones } from '@/kit';
import { useInsets } from '@/kit/frame/insets';

import type { TracePlayer } from '../player';
import { SpeedProfileChart } from './speed_profile_chart';

type ChartProps = ComponentProps<typeof SpeedProfileChart>;
type ChartPlace = Pick<ChartProps, 'room' | 'expanded' | 'onToggleExpand'>;

interface ProfileProps {
  player: TracePlayer;
  /** The same for both charts, so that they show one window. */
  profile: Omit<ChartProps, 'playIndex' | 'color' | keyof ChartPlace>;
}

export function ProfileTab({ onExpand, ...props }: ProfileProps & { room: number; onExpand: () => void }) {
  return <Profile {...props} onToggleExpand={onExpand} />;
}

export function ProfileDialog({ player, profile, onClose }: ProfileProps & { onClose: () => void }) {
  const t = useT();
  const { colors, tint } = useTones();
  const { top, bottom } = useInsets();
  return (
    <Modal visible animationType="slide" statusBarTranslucent navigationBarTranslucent onRequestClose={onClose}>
      <View style={[styles.page, { backgroundColor: colors.background, paddingTop: top, paddingBottom: bottom }]}>
        <View style={styles.header}>
          <IconButton glyph={UI_GLYPHS.back} label="Back" onPress={onClose} />
          <Icon name="speed_analysis" size={18} color={tint} />
          <Text accessibilityRole="header" variant="title" weight="bold">
            {t('Speed profile')}
          </Text>
        </View>
        <View style={styles.middle}>
          <Profile player={player} profile={profile} expanded onToggleExpand={onClose} />
        </View>
      </View>
    </Modal>
  );
}

function Profile({ player, profile, ...chart }: ProfileProps & ChartPlace) {
  const { colors, quiet, tint } = useTones();
  const color = { ...colors, textTertiary: quiet, primary: tint };
  return <SpeedProfileChart {...profile} {...chart} playIndex={useStore(player.index)} color={color} />;
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center', minHeight: 52, paddingHorizontal: 4, gap: 8 },
  middle: { flex: 1, justifyContent: 'center' },
});
