import { useT } from '@/core/i18n';
import { Icon } from '@/core/theme/icon';
import { CardText, Pill, Pills, Text, TONES, useTones } from '@/kit';
import { DELETE, EDIT } from '@/kit/lists/swipe_row';
import { SwipeCard } from '@/kit/records/swipe_card';

import type { ConfigEntry } from '../../api/app_config';
import { beginningOf, categoryLook, categoryTitle, CONFIG_GLYPHS, typeLook } from '../look';

interface EntryCardProps {
  entry: ConfigEntry;
  /** For a list of several categories. */
  withCategory: boolean;
  /** Left out for who may only read. */
  onEdit?: () => void;
  /** And for a locked one. */
  onDelete?: () => void;
}

export function EntryCard({ entry, withCategory, onEdit, onDelete }: EntryCardProps) {
  const t = useT();
  const { ink, quiet } = useTones();
  const { config_key, config_value, description, category, data_type, editable } = entry;
  const look = categoryLook(category);
  const type = typeLook(data_type);
  const actions = [onEdit && { ...EDIT, onPress: onEdit }, onDelete && { ...DELETE, onPress: onDelete }].filter(
    (action) => action !== undefined,
  );
  return (
    <SwipeCard
      title={config_key}
      sign={look}
      marks={editable ? undefined : <Icon name={CONFIG_GLYPHS.locked} size={14} color={quiet} />}
      onPress={onEdit}
      actions={actions}
    >
      <Text numberOfLines={onEdit && 2} variant="small" weight="semibold" color={ink(look.color)}>
        {(onEdit ? beginningOf(config_value) : config_value) || '—'}
      </Text>
      {description ? <CardText lines={2}>{description}</CardText> : null}
      <Pills>
        <Pill title={t(type.label)} color={type.color} />
        {withCategory && <Pill title={categoryTitle(category, t)} color={look.color} />}
        {!editable && <Pill title={t('Locked')} color={TONES.gray} filled />}
      </Pills>
    </SwipeCard>
  );
}
