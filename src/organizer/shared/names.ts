/** One or two capitals for a person or a customer. */
export function initialsOf(name: string) {
  const words = name.split(/\s+/).filter(Boolean);
  const [first = '?', last] = [words[0], words.length > 1 ? words.at(-1) : undefined];
  return (last ? letters(first, 1) + letters(last, 1) : letters(first, 2)).toUpperCase();
}

const letters = (word: string, count: number) => [...word].slice(0, count).join('');
