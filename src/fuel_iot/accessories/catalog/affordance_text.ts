/** What an accessory model says of itself, in one line each. */
import type { Affordance, AffordanceParam } from '../../api/accessories';

/** What a model declares, in the order in which it is shown. Labels are texts for `t`. */
export const KINDS = [
  { kind: 'PROPERTY', label: 'Properties' },
  { kind: 'ACTION', label: 'Actions' },
  { kind: 'EVENT', label: 'Events' },
] as const;

export type Kind = (typeof KINDS)[number]['kind'];

export const nameOfPart = ({ id, label }: Pick<Affordance, 'id' | 'label'>) => label || id;

/** "0 … 100", where both ends are known. */
export const rangeOf = ({ min_value, max_value }: Pick<Affordance, 'min_value' | 'max_value'>) =>
  min_value && max_value ? `${min_value} … ${max_value}` : '';

const bracketed = (range: string) => range && `[${range}]`;
const joined = (between: string, ...parts: string[]) => parts.filter(Boolean).join(between);

/** "level · float · %  [0 … 100]" */
export function detailsOf(affordance: Affordance) {
  const { id, data_type, unit, channel } = affordance;
  return joined('  ', joined(' · ', id, data_type, unit, channel && `ch ${channel}`), bracketed(rangeOf(affordance)));
}

/** "Output * — int (1 | 2) [1 … 2]" */
export function paramLine(param: AffordanceParam) {
  const allowed = param.allowed.length ? `(${param.allowed.join(' | ')})` : '';
  const values = joined(' ', param.data_type, allowed, bracketed(rangeOf(param)));
  return joined(' — ', `${nameOfPart(param)}${param.required ? ' *' : ''}`, values);
}
