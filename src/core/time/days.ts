const two = (value: number) => String(value).padStart(2, '0');

/** The local day as the server takes it: "YYYY-MM-DD". */
export const formatDate = (date: Date) =>
  [String(date.getFullYear()).padStart(4, '0'), two(date.getMonth() + 1), two(date.getDate())].join('-');

/** The local time of day as the server takes it: "HH:MM". */
export const formatTime = (date: Date) => `${two(date.getHours())}:${two(date.getMinutes())}`;
