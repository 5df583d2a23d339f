import { ask } from '@/core/server/ask';
import type { Fields } from '@/core/server/http';
import { list, record, rows, text, type Row } from '@/core/server/read';
import { compareNames } from '@/kit/values/order';

import type { ReportOption, SelectSource } from '../catalog/fields';
import { acceptedJson } from './report_replies';

/** The choices of a report's multi-select field. A refused read fails, so that it does not look like an empty list. */
export async function loadReportSelect(source: SelectSource): Promise<ReportOption[]> {
  switch (source) {
    case 'alarms':
      return rows(await read({ sys: 'GetAlarmTypes' })).flatMap((row) =>
        option(row.code, row.name, isSet(row.dms) ? { glyph: 'schedule1' } : {}),
      );
    case 'securityRules':
      return rows(await read({ sys: 'GetSecurityRules' })).flatMap((row) => option(row.id, row.name));
    case 'geozones':
      return zonesOf(await read({ sys: 'GetGeozonesTree', shared: 1 }));
    case 'geozonesDelay':
      return zonesOf(await read({ sys: 'GetGeozonesTree', shared: 1, exceed: 1 }));
    default:
      return [];
  }
}

const read = async (params: Fields) => acceptedJson(await ask(params));

const isSet = (value: unknown) => !/^(0|false)?$/.test(text(value));

/** None for a row without a value, which could not be sent. */
function option(value: unknown, name: unknown, more?: Partial<ReportOption>): ReportOption[] {
  if (!text(value)) return [];
  return [{ value: typeof value === 'number' ? value : text(value), name: text(name), ...more }];
}

/** A zone stands in the tree once for each of its groups. */
function zonesOf(tree: unknown): ReportOption[] {
  const zones = new Map<string, ReportOption>();
  const walk = (node: Row) => {
    const [zone] = isSet(node.g) ? [] : option(node.oid, node.text);
    if (zone && !zones.has(String(zone.value))) zones.set(String(zone.value), zone);
    list(node.children).map(record).forEach(walk);
  };
  walk({ children: tree });
  return [...zones.values()].sort((one, other) => compareNames(one.name, other.name));
}
