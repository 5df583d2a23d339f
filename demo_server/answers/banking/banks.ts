/*
 * Lists the desk's banks page by page. A bank is marked editable, as 1, only if it is so itself
 * and mayWrite allows this user.
 */
import type { Answers } from '../../context';
import { deskOf } from '../invoicing/desk';
import { pageOf } from '../page';
import { mayWrite } from './operations';

export const bankAnswers: Answers = {
  'plug/Banks/list': (context) => {
    const { banks } = deskOf(context);
    return pageOf(
      context,
      banks.map((bank) => {
        const { id, name, rib, manager, phone, editable } = bank;
        return { id, name, rib, manager, phone, editable: Number(editable && mayWrite(context, bank)) };
      }),
    );
  },
};
