/*
 * Shows what one accessory model declares, grouped by kind in the order of `KINDS`. The screen
 * loads the affordances of the model named in the route and hands each `Section` its share, which
 * becomes a heading with a count and a card for each entry.
 */
import { View } from 'react-native';

import { useT } from '@/core/i18n';
import type { ScreenProps } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { CardText, Empty, LoadedView, Pill, Screen, SectionTitle, Text } from '@/kit';

import { listAffordances, type Affordance } from '../../api/accessories';
import { IOT_ACCENT, IOT_COLORS, IOT_GLYPHS } from '../../kit';
import { useScopeKey } from '../../shared/scope_key';
import { AffordanceCard } from './affordance_card';
import { KINDS, paramLine } from './affordance_text';

/**
 * Has to cover each kind in `KINDS`, because `Section` looks its colour up by kind.
 */
const COLORS = { PROPERTY: IOT_COLORS.sky, ACTION: IOT_ACCENT, EVENT: IOT_COLORS.orange };

export function IotModelScreen({ route: { params } }: ScreenProps<'IotModel'>) {
  const t = useT();
  // A link may lack it, or hold none that the server knows, which then says so.
  const model = params.model ?? '';
  // The model goes into both the key and the request; the two have to name the same one.
  const loaded = useLoad(useScopeKey(model), () => listAffordances(model));
  // The vendor from the route wins over the count, which shows only when no vendor came along and
  // the data is there.
  return (
    <Screen
      title={model || t('Accessory catalog')}
      subtitle={params.vendor || (loaded.data && `${loaded.data.length} ${t('capabilities')}`)}
      align="start"
      onRefresh={loaded.reload}
      refreshing={loaded.loading}
    >
      <LoadedView
        of={loaded}
        withReason
        empty={
          <Empty
            glyph={IOT_GLYPHS.catalog}
            title={t('Nothing here')}
            subtitle={t('This model declares no capability.')}
          />
        }
      >
        {(all) =>
          KINDS.map((one) => <Section key={one.kind} {...one} of={all.filter(({ kind }) => kind === one.kind)} />)
        }
      </LoadedView>
    </Screen>
  );
}

/**
 * A kind with no entries draws nothing, not even its heading: three properties and no events give
 * the "Properties" section alone. The early return has to stay below `useT`, as hooks must run on
 * each render.
 */
function Section({ kind, label, of }: (typeof KINDS)[number] & { of: readonly Affordance[] }) {
  const t = useT();
  if (!of.length) return null;
  return (
    <>
      <SectionTitle title={t(label)}>
        <View>
          <Pill title={String(of.length)} color={COLORS[kind]} />
        </View>
      </SectionTitle>
      {of.map((one) => (
        <AffordanceCard
          key={one.key || one.id}
          of={one}
          marks={one.writable && <Pill title={t('Writable')} color={IOT_COLORS.violet} />}
        >
          {one.params.map((param) => (
            <CardText key={param.id} lines={3}>{`• ${paramLine(param)}`}</CardText>
          ))}
          {one.binding ? (
            <Text numberOfLines={1} variant="note" tone="quiet" style={{ fontStyle: 'italic' }}>
              {one.binding}
            </Text>
          ) : null}
        </AffordanceCard>
      ))}
    </>
  );
}
