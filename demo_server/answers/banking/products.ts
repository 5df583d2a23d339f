import type { Answers } from '../../context';
import { catalogueOf } from '../articles/catalogue';
import { pageOf } from '../page';

/** The catalogue's articles. Billing counts an installation as a way to charge. */
export const productAnswers: Answers = {
  'plug/Products/list': (context) =>
    pageOf(
      context,
      catalogueOf(context.world).articles.map(({ category: _, glyph: _glyph, ...article }) => ({
        ...article,
        mode: article.usage === 'I' ? 'I' : article.mode,
      })),
    ),
};
