/*
 * Loads the accessory models of the current scope and lists them with totals, a category filter
 * and a text search. Pressing a card opens `IotModel` with that model and its vendor. The picked
 * category is the screen's one piece of own state; the categories, the rows and the figures are
 * worked out from the loaded list on each render.
 */
import { splitList } from '@/core/server/form_calls';
import { useState } from 'react';

import { useT } from '@/core/i18n';
import { navigate } from '@/core/navigation/navigation';
import { useLoad } from '@/core/state/load';
import { CardText, ChipRow, Empty, ListPage, Pill, Pills, RecordCard } from '@/kit';
import { makeFav } from '@/kit/menu/favourites';

import { listCatalog, type AccessoryModel } from '../../api/accessories';
import { categoryColor, IOT_ACCENT, IOT_COLORS, IOT_GLYPHS, transportColor } from '../../kit';
import { useScopeKey } from '../../shared/scope_key';

const ALL = '';

/**
 * Counts of 2, 0 and 3 give 5, and an empty list gives 0. The figures pass in all loaded models,
 * not the filtered rows, so they stay the same when a category is picked.
 */
const sumOf = (models: readonly AccessoryModel[], count: 'nb_actions' | 'nb_events') =>
  models.reduce((sum, model) => sum + model[count], 0);

export function IotCatalogScreen() {
  const t = useT();
  // Keeps the last pick even if its category has gone. Read `chosen` below instead, which is
  // checked against the loaded list.
  const [category, setCategory] = useState(ALL);
  const loaded = useLoad(useScopeKey(), listCatalog);
  const models = loaded.data ?? [];
  // Models in "lock", "sensor" and "lock" give two entries, "lock" and "sensor". The order is that
  // of the raw names, not of their translations.
  const categories = [...new Set(models.map((model) => model.category).filter(Boolean))].sort();
  // A category can go with a refresh; its chip would then be missing to choose another.
  const chosen = categories.length > 1 && categories.includes(category) ? category : ALL;
  // Chips need at least two categories, since a single one would leave nothing to choose between.
  return (
    <ListPage
      favourite={makeFav('IotCatalog')}
      title={t('Accessory catalog')}
      subtitle={(found) => `${found}/${models.length} ${t('models')}`}
      figures={[
        { label: 'Models', value: models.length, color: IOT_ACCENT },
        { label: 'Actions', value: sumOf(models, 'nb_actions'), color: IOT_COLORS.blue },
        { label: 'Events', value: sumOf(models, 'nb_events'), color: IOT_COLORS.orange },
      ]}
      of={loaded}
      filter={{
        chips: categories.length > 1 && (
          <ChipRow
            options={[{ value: ALL, label: 'All' }, ...categories.map((one) => ({ value: one, name: t(one) }))]}
            value={chosen}
            onChange={setCategory}
          />
        ),
        rows: chosen ? models.filter((model) => model.category === chosen) : models,
        chosen,
      }}
      placeholder={t('Model, vendor...')}
      searched={({ model, vendor, descript }) => [model, vendor, descript]}
      keyOf={({ model }) => model}
      renderCard={(model) => <ModelCard of={model} />}
      empty={
        <Empty
          glyph={IOT_GLYPHS.catalog}
          title={t('No model')}
          subtitle={t('No accessory model matches this search.')}
        />
      }
    />
  );
}

/**
 * A missing vendor or category leaves no stray dot in the subtitle, and a dash stands in when both
 * are missing. Each transport's name is also its key, so a name must not occur twice in one model.
 */
function ModelCard({ of }: { of: AccessoryModel }) {
  const t = useT();
  const { model, vendor, category, descript, transports, nb_properties, nb_actions, nb_events } = of;
  return (
    <RecordCard
      title={model}
      subtitle={[vendor, category].filter(Boolean).join(' · ') || '—'}
      sign={{ glyph: IOT_GLYPHS.catalog, color: categoryColor(category) }}
      onPress={() => navigate('IotModel', { model, vendor })}
    >
      {descript ? <CardText lines={2}>{descript}</CardText> : null}
      <Pills>
        <Pill title={`${nb_properties} ${t('props')}`} color={IOT_COLORS.sky} />
        <Pill title={`${nb_actions} ${t('actions')}`} color={IOT_ACCENT} />
        <Pill title={`${nb_events} ${t('events')}`} color={IOT_COLORS.orange} />
        {splitList(transports).map((transport) => (
          <Pill key={transport} title={transport} color={transportColor(transport)} />
        ))}
      </Pills>
    </RecordCard>
  );
}
