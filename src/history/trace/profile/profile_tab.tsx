/*
 * Shows the speed profile either inside a tab or as a dialog over the screen. Both hand their part
 * to Profile, which subscribes to the player's index and picks the colours. A playback step
 * therefore redraws the chart without drawing the tab or the dialog around it again.
 */
import type { ComponentProps } from 'react';

import { Overlay } from '@/core/dialogs/overlay';
import { useT } from '@/core/i18n';
import { useStore } from '@/core/state/store';
import { Icon } from '@/core/theme/icon';
import { Screen, useTones } from '@/kit';
import { useInsets } from '@/kit/frame/insets';

import type { TracePlayer } from '../player';
import { SpeedProfileChart } from './speed_profile_chart';

type ChartProps = ComponentProps<typeof SpeedProfileChart>;
/**
 * What differs between the two places; the rest is passed in by the caller.
 */
type ChartPlace = Pick<ChartProps, 'room' | 'expanded' | 'onToggleExpand'>;

interface ProfileProps {
  player: TracePlayer;
  /** The same for both charts, so that they show one window. */
  profile: Omit<ChartProps, 'playIndex' | 'color' | keyof ChartPlace>;
}

export function ProfileTab({ onExpand, ...props }: ProfileProps & { room: number; onExpand: () => void }) {
  return <Profile {...props} onToggleExpand={onExpand} />;
}

/**
 * Gives no room, so the chart takes the width of the window. The chart's own expand button closes
 * the dialog here, just like going back.
 */
export function ProfileDialog({ player, profile, onClose }: ProfileProps & { onClose: () => void }) {
  const t = useT();
  const { tint } = useTones();
  const { bottom } = useInsets();
  return (
    <Overlay label={t('Speed profile')} animation="slide" onClose={onClose}>
      <Screen
        wide
        scroll={false}
        title={t('Speed profile')}
        sign={<Icon name="speed_analysis" size={18} color={tint} />}
        onBack={onClose}
        style={{ justifyContent: 'center', paddingBottom: bottom }}
      >
        <Profile player={player} profile={profile} expanded onToggleExpand={onClose} />
      </Screen>
    </Overlay>
  );
}

function Profile({ player, profile, ...chart }: ProfileProps & ChartPlace) {
  const { colors, quiet, tint } = useTones();
  // The chart knows two theme names only, so the quiet and tint tones are passed under those.
  const color = { ...colors, textTertiary: quiet, primary: tint };
  return <SpeedProfileChart {...profile} {...chart} playIndex={useStore(player.index)} color={color} />;
}
