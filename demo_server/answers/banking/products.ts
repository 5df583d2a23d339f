import type { Answers } from '../../context';
import { CATALOGUE } from '../invoicing/catalogue';
import { pageOf } from '../page';

export const productAnswers: Answers = {
  'plug/Products/list': (context) =>
    pageOf(
      context,
      Object.values(CATALOGUE).map((product) => ({ ...product, usage: product.mode })),
    ),
};
