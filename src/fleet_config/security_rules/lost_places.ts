import { splitList } from '@/core/server/form_calls';
import { useLoad } from '@/core/state/load';

import { loadGeoElements, type SecurityRule } from '../api/security_rules';

/** Tells of a rule whether one of its places has been deleted. It goes on looking active and raises no alarm there. */
export function useLostPlaces(rules: readonly SecurityRule[]) {
  // The server names those that are there. Only where it names fewer than there should be they are looked up.
  const doubtful = rules.filter(({ geo_id, geo_name }) => splitList(geo_name).length < geo_id.length);
  const types = [...new Set(doubtful.map(({ geo_type }) => geo_type))].filter((type) => type > 0);
  const { data: places } = useLoad(
    types.length ? doubtful.flatMap(({ geo_type, geo_id }) => [geo_type, ...geo_id]) : null,
    async () =>
      new Map(await Promise.all(types.map(async (type) => [type, idsOf(await loadGeoElements(type))] as const))),
  );
  return ({ geo_type, geo_id }: SecurityRule) => {
    const there = places?.get(geo_type);
    return geo_type > 0 && (!geo_id.length || (there !== undefined && geo_id.some((id) => !there.has(id))));
  };
}

const idsOf = (places: readonly { value: string }[]) => new Set(places.map(({ value }) => value));
