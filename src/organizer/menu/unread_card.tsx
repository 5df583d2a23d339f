import { useT, type TextKey } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { whyUnread } from '@/core/server/failure_texts';
import { Icon } from '@/core/theme/icon';
import { Badge, ListRow, Panel, useTones } from '@/kit';
import { Sign } from '@/kit/look/sign';

interface UnreadCardProps {
  /** Undefined while it is not known. */
  count: number | undefined;
  /** Why it could not be read. */
  failed: Error | undefined;
}

/** How much colleagues wrote that the user has not read; it leads there. */
export function UnreadCard({ count, failed }: UnreadCardProps) {
  const t = useT();
  const { colors, fill } = useTones();
  const [title, subtitle] = textsFor(count, failed);
  return (
    <Panel>
      <ListRow
        title={t(title)}
        subtitle={t(subtitle)}
        left={<Sign glyph="bell1" color={fill} />}
        right={
          count ? (
            <Badge count={count} color={fill} />
          ) : (
            count === 0 && <Icon name="tnvchecked" size={20} color={colors.success} />
          )
        }
        onPress={() => navigate('OrganizerActivities', { onlyNew: true })}
      />
    </Panel>
  );
}

function textsFor(count: number | undefined, failed: Error | undefined): readonly [title: TextKey, subtitle: string] {
  if (count) return ['You have unread observations', 'Tap to review new activity'];
  if (count === 0) return ['All caught up', 'No new observations right now'];
  return failed ? ['Loading failed', whyUnread(failed)] : ['Loading...', 'Tap to review new activity'];
}
