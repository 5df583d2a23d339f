/*
 * Loads the categories and the packages separately and derives the menu's figures from the two
 * lists. Articles are counted from the categories and the value from the packages, so neither
 * needs a call of its own. Refreshing reloads both, and the spinner stays until the slower one is
 * done.
 */
import { StyleSheet } from 'react-native';

import { useLoad } from '@/core/state/load';
import { useReloadOnFocus } from '@/core/state/poll';
import { fmtAmount, InfoRow, Panel, StatBand } from '@/kit';
import { MenuScreen } from '@/kit/menu/menu_screen';

import { listArticleCategories, listPackages } from '../../api/articles';
import { COLORS, GLYPHS } from '../look';

/** How much the catalogue holds, and the ways into it. A figure that can't be read stays as it was. */
export function ArticlesMenuScreen() {
  const categories = useLoad('categories', () => listArticleCategories());
  const packages = useLoad('packages', () => listPackages());
  // Each load needs its own call; one left out would keep its old figures after a return from the
  // screens below.
  useReloadOnFocus(categories);
  useReloadOnFocus(packages);
  // Undefined until the categories are read, which the bar shows as a dash. An empty list gives 0,
  // and ?? lets that 0 through. Two categories with 3 and 5 articles give 8.
  const articles = categories.data?.reduce((sum, category) => sum + category.articles, 0);
  // Shown only when there is at least one package, so an empty catalogue has no value panel
  // instead of one with a zero.
  const value = packages.data?.reduce((sum, { total }) => sum + total, 0);

  return (
    <MenuScreen
      title="Articles Manager"
      favourite="ArticlesMenu"
      onRefresh={() => {
        categories.reload();
        packages.reload();
      }}
      refreshing={categories.loading || packages.loading}
      bar={
        <StatBand
          items={[
            { label: 'Categories', value: categories.data?.length ?? '—', color: COLORS.articles },
            { label: 'Articles', value: articles ?? '—' },
            { label: 'Packages', value: packages.data?.length ?? '—', color: COLORS.packages },
          ]}
        />
      }
      sections={[
        {
          items: [
            {
              label: 'Articles',
              desc: 'Catalog by category',
              glyph: GLYPHS.articles,
              screen: 'ArticleCategories',
            },
            {
              label: 'Packages',
              desc: 'Commercial offers and their content',
              glyph: GLYPHS.packages,
              color: COLORS.packages,
              screen: 'ArticlePackages',
            },
          ],
        },
      ]}
    >
      {packages.data?.length ? (
        <Panel style={styles.value}>
          <InfoRow label="Cumulated value of packages" value={fmtAmount(value)} color={COLORS.articles} />
        </Panel>
      ) : null}
    </MenuScreen>
  );
}

const styles = StyleSheet.create({ value: { paddingHorizontal: 14 } });
