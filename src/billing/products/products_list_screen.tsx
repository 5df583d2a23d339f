/*
 * Shows the products that can be put on an invoice, searchable by name and code. The screen loads
 * them all at once and hands each to `ProductCard`, which only displays it.
 */
import { StyleSheet, View } from 'react-native';

import { useT, type TextKey } from '@/core/i18n';
import { table } from '@/core/text/table';
import { Empty, fmtAmount, ListPage, Panel, Pill, Pills, Text, TONES } from '@/kit';

import { listProducts, type BillingProduct } from '../api/products';
import { useBillingLoad } from '../shared/use_billing';

/** What a price is for, by the letters that the lines of an invoice have too. */
const MODES = table<{ label: TextKey; color: string }>({
  P: { label: 'Piece', color: TONES.blue },
  M: { label: 'Monthly', color: TONES.darkGreen },
  I: { label: 'Installation', color: TONES.amber },
  V: { label: 'Vehicle', color: TONES.violet },
});

/** Everything that can stand on an invoice. */
export function ProductsListScreen() {
  const t = useT();
  // The load is given to the page whole, and its data also makes the total in the subtitle: with
  // `shown` at 12 and 80 products loaded it reads 12/80.
  const products = useBillingLoad(['product'], 'products', listProducts);
  return (
    <ListPage
      title={t('Products')}
      subtitle={(shown) => `${shown}/${products.data?.length}`}
      of={products}
      placeholder={t('Search product...')}
      searched={({ name, code }) => [name, code]}
      renderCard={(product) => <ProductCard product={product} />}
      empty={<Empty glyph="boxfragilelogisticsthissideupup" title={t('No product.')} />}
    />
  );
}

/**
 * The title falls back from the name to the code and then to a dash, so a product without a name
 * has its code twice, as title and as caption.
 */
function ProductCard({ product: { name, code, price, mode } }: { product: BillingProduct }) {
  const t = useT();
  // A letter that `MODES` doesn't have gives no pill; the card is shown all the same.
  const known = MODES[mode];
  return (
    <Panel style={styles.card}>
      <View style={styles.texts}>
        <Text numberOfLines={2} weight="bold">
          {name || code || '—'}
        </Text>
        <Pills>
          {known && <Pill title={t(known.label)} color={known.color} />}
          {code ? (
            <Text variant="caption" tone="quiet" style={styles.code}>
              {code}
            </Text>
          ) : null}
        </Pills>
      </View>
      <Text weight="bold">{fmtAmount(price)}</Text>
    </Panel>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12 },
  texts: { flex: 1, minWidth: 0, gap: 6 },
  code: { alignSelf: 'center' },
});
