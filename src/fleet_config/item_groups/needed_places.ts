import type { Translate } from '@/core/i18n';
import { affected, agreeToEffects, type Known } from '@/core/state/effects';
import type { Agree } from '@/core/state/write';
import { nameOf } from '@/kit';

import { listSecurityRules } from '../api/security_rules';

/**
 * Asks before a place is deleted that active rules name: these go on looking active, and drawn anew it has another id.
 * `type` is what the rules call its kind.
 */
export async function agreeToLose(
  place: { id: number; name: string },
  type: number,
  agree: Agree,
  t: Translate,
): Promise<Known> {
  const rules = await affected(listSecurityRules());
  const names = rules
    .filter(({ active, geo_type, geo_id }) => active && geo_type === type && geo_id.includes(String(place.id)))
    .map(({ rule_name }) => rule_name);
  return agreeToEffects(agree, { title: t('Delete'), text: nameOf(place), accept: t('Delete') }, [
    { says: t('These security rules need this place and will no longer work properly'), names },
  ]);
}
