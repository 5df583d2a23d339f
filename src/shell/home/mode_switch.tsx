/*
 * Draws one button that flips the preference between public and pro, asking first where the change
 * costs or needs something. The label and the press both go by `effectiveMode`, so a preference of
 * "auto" is flipped from whatever it currently comes to. The size of the fleet then decides
 * between switching at once and opening a dialog.
 */
import { use } from 'react';

import { useAppAlert } from '@/core/dialogs/alerts';
import { fill, useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { Button } from '@/kit/buttons/button';
import { useTones } from '@/kit/look/tones';

import { FLEET_PRODUCT_PAGE } from './public_site';
import { tryOpen } from './taxi_app';
import { FleetSize, useUserMode } from './user_mode';

/** Changes between the public and the pro mode; the latter is for accounts with vehicles. */
export function ModeSwitch() {
  const t = useT();
  const { confirm } = useAppAlert();
  const { tint } = useTones();
  const { effectiveMode, setPreference } = useUserMode();
  const vehicles = use(FleetSize);

  // `vehicles` is undefined until the fleet is loaded, and undefined is not 0: meanwhile going
  // public still asks, and going pro is allowed at once.
  const toggleMode = () => {
    if (effectiveMode === 'pro') {
      // Without vehicles there is nothing to hide, so nothing needs confirming.
      if (vehicles === 0) return setPreference('public');
      confirm({
        title: t('Switch to public mode'),
        message: fill(
          t('The map and the vehicles will be hidden. “{0}” at the end of this page brings them back.'),
          t('Switch to Pro mode'),
        ),
        onConfirm: () => setPreference('public'),
      });
    } else if (vehicles !== 0) setPreference('pro');
    else {
      confirm({
        title: t('Pro mode unavailable'),
        icon: '🚐',
        message: t(
          'Pro mode is reserved for accounts with at least one vehicle equipped with a Torvane device (GPS, camera, ADAS).\n\nEquip your vehicle to access fleet management, real-time alerts, assisted driving and more.',
        ),
        cancelLabel: t('Later'),
        confirmLabel: t('Discover'),
        // `tryOpen` answers false instead of throwing, so its promise can be dropped here.
        onConfirm: () => void tryOpen(FLEET_PRODUCT_PAGE),
      });
    }
  };

  return (
    <Button
      variant="ghost"
      icon={<Icon name="cog" size={18} color={tint} />}
      title={t(effectiveMode === 'pro' ? 'Switch to public mode' : 'Switch to Pro mode')}
      onPress={toggleMode}
    />
  );
}
