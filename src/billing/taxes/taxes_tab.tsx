/** The taxes of a period, as a part of the billing overview. */
export function TaxesTab(_: { currency: string }) {
  return null;
}
