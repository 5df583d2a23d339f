/*
 * Draws one affordance as a card: its name, the caller's marks followed by a transport pill if
 * there is one, up to four lines of description, then the summary from `detailsOf`. What differs
 * between screens comes in through `marks`, `foot` and `children`.
 */
import type { ReactNode } from 'react';

import { CardText, Pill, Pills, RecordCard } from '@/kit';

import type { Affordance } from '../../api/accessories';
import { transportColor } from '../../kit';
import { detailsOf, nameOfPart } from './affordance_text';

interface AffordanceCardProps {
  of: Affordance;
  /** Further pills. */
  marks?: ReactNode;
  /** Buttons below. */
  foot?: ReactNode;
  /**
   * Shown last in the body, under the summary.
   */
  children?: ReactNode;
}

/** Something that a model can tell or do. */
export function AffordanceCard({ of, marks, foot, children }: AffordanceCardProps) {
  const { transport, descript } = of;
  return (
    <RecordCard
      title={nameOfPart(of)}
      marks={
        <Pills>
          {marks}
          {transport ? <Pill title={transport} color={transportColor(transport)} /> : null}
        </Pills>
      }
      foot={foot}
    >
      {descript ? <CardText lines={4}>{descript}</CardText> : null}
      <CardText lines={2}>{detailsOf(of)}</CardText>
      {children}
    </RecordCard>
  );
}
