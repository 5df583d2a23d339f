/** How long ago something was, from whole days: "3 weeks ago". */
export function elapsedLabel(days: number, t: (text: string) => string) {
  if (days <= 0) return t('Today');
  if (days === 1) return t('Yesterday');
  if (days < 7) return ago(t('{0} days ago'), days);
  if (days < 30) return ago(t('{0} weeks ago'), days / 7);
  if (days < 365) return ago(t('{0} months ago'), days / 30);
  return ago(t('{0} years ago'), days / 365);
}

const ago = (text: string, count: number) => text.replace('{0}', `${Math.floor(count)}`);
