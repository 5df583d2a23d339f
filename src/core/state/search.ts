import { useEffect, useState } from 'react';

/**
 * The text of a search field, and `wanted`, what the server is asked for: it follows once the typing has paused, and at
 * once when the field is emptied or sent. `<SearchField {...field} />`.
 */
export function useSearch(pause = 350) {
  const [value, setValue] = useState('');
  const [wanted, setWanted] = useState('');
  const typed = value.trim();
  if (!typed && wanted) setWanted('');
  useEffect(() => {
    const timer = setTimeout(() => setWanted(typed), pause);
    return () => clearTimeout(timer);
  }, [typed, pause]);
  return { wanted, field: { value, onChange: setValue, onSubmit: () => setWanted(typed) } };
}
