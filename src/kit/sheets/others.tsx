import { View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/core/i18n';
import { isMainUser } from '@/core/session/rights';
import { useAuth } from '@/core/session/session_context';

import { CheckBox } from '../fields/check_box';

/** Of a stored choice, what a sub-user may not see, and so could not choose again. A main user is offered all there is. */
export function useUnseen<Value>(chosen: readonly Value[], offered: Iterable<Value> = []) {
  const { user } = useAuth();
  return isMainUser(user) ? [] : without(chosen, offered);
}

export function without<Value>(values: readonly Value[], offered: Iterable<Value>) {
  const known = new Set(offered);
  return values.filter((one) => !known.has(one));
}

interface OthersBoxProps<Value> {
  /** Chosen, but not offered: deleted, or out of a sub-user's sight. */
  others: readonly Value[];
  chosen: ReadonlySet<Value>;
  choose: (values: readonly Value[], isChosen: boolean) => void;
  style: StyleProp<ViewStyle>;
}

/** Takes them out, or back in. */
export function OthersBox<Value>({ others, chosen, choose, style }: OthersBoxProps<Value>) {
  const t = useT();
  if (!others.length) return null;
  return (
    <View style={style}>
      <CheckBox
        title={`${t('Other')} (${others.length})`}
        value={others.every((one) => chosen.has(one))}
        onChange={(is) => choose(others, is)}
      />
    </View>
  );
}
