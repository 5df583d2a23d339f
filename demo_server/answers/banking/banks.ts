import type { Answers } from '../../context';
import { booksOf } from '../invoicing/books';
import { pageOf } from '../page';
import { mayWrite } from './operations';

export const bankAnswers: Answers = {
  'plug/Banks/list': (context) => {
    const { banks } = booksOf(context);
    return pageOf(
      context,
      banks.map((bank) => {
        const { id, name, rib, manager, phone, editable } = bank;
        return { id, name, rib, manager, phone, editable: Number(editable && mayWrite(context, bank)) };
      }),
    );
  },
};
