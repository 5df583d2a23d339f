import { fmtAmount, InnerText, Text, useTones } from '@/kit';

interface LargeAmountProps {
  amount: number | undefined;
  color: string;
}

/** What a card is about, in the company's currency. */
export function LargeAmount({ amount, color }: LargeAmountProps) {
  const { quiet } = useTones();
  return (
    <Text variant="hero" weight="heavy" color={color}>
      {fmtAmount(amount)}
      <InnerText variant="caption" weight="semibold" color={quiet}>
        {' FCFA'}
      </InnerText>
    </Text>
  );
}
