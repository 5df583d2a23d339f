import { useDeferredValue } from 'react';

import { useT } from '@/core/i18n';
import type { Loaded } from '@/core/state/load';
import { finder } from '@/core/text/finder';
import { Empty, ListRow, LoadedList, OverlayScreen, SearchField, Text } from '@/kit';

import type { BillingProduct } from '../api/products';
import { INVOICE_LINE_MODE_LABELS } from '../shared/labels';
import { fmtMoney } from '../shared/money';

interface CatalogProps {
  of: Loaded<BillingProduct[]>;
  unit: string;
  search: string;
  onSearch: (typed: string) => void;
  onChoose: (product: BillingProduct) => void;
  onClose: () => void;
}

/** What a line can begin with. */
export function Catalog({ of, unit, search, onSearch, onChoose, onClose }: CatalogProps) {
  const t = useT();
  const isFound = finder(useDeferredValue(search));
  const found = of.data?.filter(({ name, code }) => isFound(name, code));
  return (
    <OverlayScreen title={t('Catalog')} scroll={false} onClose={onClose}>
      <SearchField value={search} onChange={onSearch} placeholder={t('Search product...')} />
      <LoadedList
        of={of}
        rows={found}
        keyOf={({ id }) => id}
        empty={<Empty title={t('No product.')} />}
        renderItem={(product) => (
          <ListRow
            title={product.name}
            subtitle={[product.code, t(INVOICE_LINE_MODE_LABELS[product.mode.toUpperCase()] ?? product.mode)]
              .filter(Boolean)
              .join(' · ')}
            right={
              <Text weight="bold" tone="tint">
                {fmtMoney(product.price, unit)}
              </Text>
            }
            leads={false}
            onPress={() => onChoose(product)}
          />
        )}
      />
    </OverlayScreen>
  );
}
