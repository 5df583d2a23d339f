/** How long ago something was, from whole days: "3 weeks ago". */
export function elapsedLabel(days: number, t: (text: string) => string) {
  if (days <= 0) return t('Today');
  if (days === 1) return t('Yesterday');
  if (days < 7) return `${days} ${t('days ago')}`;
  if (days < 30) return `${Math.floor(days / 7)} ${t('weeks ago')}`;
  if (days < 365) return `${Math.floor(days / 30)} ${t('months ago')}`;
  return `${Math.floor(days / 365)} ${t('years ago')}`;
}
