import type { Answers } from '../../context';
import { booksOf } from '../invoicing/books';
import { pageOf } from '../page';
import { mayWrite } from './operations';

export const bankAnswers: Answers = {
  'plug/Banks/list': (context) => {
    const { banks } = booksOf(context);
    return pageOf(
      context,
      banks.map(({ id, name, rib, manager, phone, editable }) => ({
        ...{ id, name, rib, manager, phone },
        editable: Number(
          editable &&
            mayWrite(
              context,
              banks.find((bank) => bank.id === id),
            ),
        ),
      })),
    );
  },
};
