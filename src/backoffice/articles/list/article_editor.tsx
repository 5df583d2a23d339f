/*
 * Edits one article, or a new one, as a draft that is turned into a record on each render. That
 * record is what lacking checks and RecordEditor saves, so the price is read and the name and code
 * are trimmed before either. An article whose stored code marks it as a system article shows its
 * price alone and cannot be deleted from here. Its other values stay in the draft and go out with
 * the price.
 */
import { useT } from '@/core/i18n';
import type { Choices } from '@/core/state/choices';
import { useDraft } from '@/core/state/forms';
import {
  AMOUNT,
  amountText,
  FormField,
  NumberField,
  optionOf,
  readNumber,
  RecordEditor,
  SelectField,
  type Editing,
} from '@/kit';
import { Notice } from '@/kit/states/notice';

import { DEFAULT_CATEGORY, isSystemArticle, saveArticle, type Article, type ArticleCategory } from '../../api/articles';
import { GLYPHS, ARTICLE_MODES, ARTICLE_USAGES } from '../look';

/**
 * Serves both the check made here and the server's NOT_ALLOWED answer, so the text is the same in
 * either case.
 */
const RESERVED = 'A MOD_ code is reserved to system articles.';

interface ArticleEditorProps {
  editing: Editing<Article>;
  /** Of the list that it is opened from. */
  category?: number;
  /**
   * Stands in the category field as the placeholder for that list's own category; another one is
   * given by its number, such as #6.
   */
  categoryName?: string;
  categories: Choices<ArticleCategory>;
}

export function ArticleEditor({ editing, category = DEFAULT_CATEGORY, categoryName, categories }: ArticleEditorProps) {
  const t = useT();
  const { row } = editing;
  // category comes after the spread and uses ||, so a row whose category is 0 falls back to the
  // list's category, as a new article does.
  const { values, field, changed } = useDraft(row?.id, {
    ...(row ? draftOf(row) : NEW),
    category: row?.category || category,
  });
  // A discount is an article with a price below 0, which other programs make.
  const limits = { ...AMOUNT, min: row && row.price < 0 ? undefined : 0 };
  // An empty price counts as 0 and raises no error; "12,5" is read as 12.5, and "1.2.3" gives an
  // error.
  const { value: price = 0, error } = readNumber(values.price, limits);
  // What isn't shown of a system article is sent as it was.
  const article = { ...values, name: values.name.trim(), code: values.code.trim(), price };
  // By the stored code: the fields must not vanish while another one is typed.
  const isSystem = row !== undefined && isSystemArticle(row.code);

  // Reports the first thing that is wrong, from the name down. A system article is spared the last
  // check, which its own code would fail; for others mod_x is refused and model_x passes.
  const lacking = () => {
    if (!article.name) return 'Name is required.';
    if (!article.code) return 'Product code is required.';
    if (error) return 'Price must be a number.';
    return !isSystem && isSystemArticle(article.code) ? RESERVED : undefined;
  };

  return (
    <RecordEditor
      title={t(row ? 'Article Edit' : 'New Article')}
      subtitle={isSystem ? t('System article — price only') : undefined}
      editing={isSystem ? { ...editing, onDelete: undefined } : editing}
      changed={changed}
      lacking={lacking()}
      record={article}
      create={saveArticle}
      update={saveArticle}
      failure={{ reasons: { NOT_ALLOWED: RESERVED } }}
    >
      {isSystem && <Notice>{t('Only the price of a system article can be changed.')}</Notice>}
      <NumberField label="Price" {...limits} {...field('price')} placeholder="0" selectTextOnFocus />
      {!isSystem && (
        <>
          <FormField label="Product name" {...field('name')} autoCapitalize="sentences" />
          <FormField label="Product code" {...field('code')} autoCapitalize="characters" />
          <SelectField
            label="Charge mode"
            glyph={GLYPHS.filter}
            options={optionsOf(ARTICLE_MODES)}
            {...field('mode')}
            placeholder={values.mode}
          />
          <SelectField
            label="Usage type"
            glyph={GLYPHS.filter}
            options={optionsOf(ARTICLE_USAGES)}
            {...field('usage')}
            placeholder={values.usage}
          />
          <SelectField
            label="Category"
            glyph={GLYPHS.categories}
            options={categories.options.map(optionOf)}
            {...field('category')}
            placeholder={(values.category === category && categoryName) || `#${values.category}`}
            onOpen={categories.retry}
            searchable
          />
        </>
      )}
    </RecordEditor>
  );
}

const optionsOf = (kinds: typeof ARTICLE_MODES) =>
  Object.entries(kinds).map(([value, { label }]) => ({ value, label }));

/**
 * The price is an empty text and not 0, so that the field shows its placeholder and nothing has to
 * be deleted before typing.
 */
const NEW = { name: '', code: '', price: '', mode: 'P', usage: 'P' };

/**
 * category is left out, as the draft adds it together with its fallback.
 */
const draftOf = ({ name, code, price, mode, usage }: Article) => ({
  name,
  code,
  mode,
  usage,
  price: amountText(price),
});
