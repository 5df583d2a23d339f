/*
 * Draws one profile of the list as a card that can be swiped, and builds the short text that says
 * which trackers a profile is for. The card decides nothing about rights: the actions and the
 * press come from its caller. The text is shared with the profile's own page and with the forms.
 */
import { useT } from '@/core/i18n';
import { CardText, nameOf, Pill, Pills, TONES } from '@/kit';
import type { RowAction } from '@/kit/lists/swipe_row';
import { SwipeCard } from '@/kit/records/swipe_card';

import type { DeviceProfile } from '../api/trackers/profiles';
import { DEV_ACCENT, DEV_COLORS, DEV_GLYPHS } from '../kit';

interface ProfileCardProps {
  profile: DeviceProfile;
  actions: readonly RowAction[];
  onPress: () => void;
}

export function ProfileCard({ profile, actions, onPress }: ProfileCardProps) {
  const t = useT();
  // The row of pills is built only when one of them would show: an active, own profile that is not
  // the default gets none. An inactive one also has a gray sign. A count of 1 reads "1 setting",
  // while 0 and 2 take the plural.
  const { description, is_global, is_default, is_active, items_count } = profile;
  return (
    <SwipeCard
      title={nameOf(profile)}
      subtitle={targetOf(profile)}
      sign={{ glyph: DEV_GLYPHS.profile, color: is_active ? DEV_ACCENT : TONES.gray }}
      pill={{ title: `${items_count} ${t(items_count === 1 ? 'setting' : 'settings')}`, color: DEV_ACCENT }}
      actions={actions}
      onPress={onPress}
    >
      {description ? <CardText lines={2}>{description}</CardText> : null}
      {is_global || is_default || !is_active ? (
        <Pills>
          {is_global && <Pill title={t('Global')} color={DEV_COLORS.global} />}
          {is_default && <Pill title={t('Default')} color={DEV_ACCENT} filled />}
          {!is_active && <Pill title={t('Disabled')} color={TONES.gray} />}
        </Pills>
      ) : null}
    </SwipeCard>
  );
}

/** The trackers that a profile is made for. */
export const targetOf = ({ dev_type, device_model }: Pick<DeviceProfile, 'dev_type' | 'device_model'>) =>
  `${dev_type} · ${device_model}`;
