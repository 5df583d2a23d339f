/** A span of time in whole minutes, hours or days: "12 min", "5 h", "3 j". The units are the same in every language. */
export function spanText(minutes: number, mostHours = 47) {
  if (minutes < 60) return `${minutes} min`;
  const hours = Math.floor(minutes / 60);
  return hours <= mostHours ? `${hours} h` : `${Math.floor(hours / 24)} j`;
}
