import { mapFiles } from './map_style';

it.each(['liberty', 'bright', 'positron', 'dark', 'terrain', 'satellite', 'hybrid'])(
  'serves all that the map style "%s" names',
  (name) => {
    const style = mapFiles(`/styles/${name}`)?.body as {
      sources: Record<string, { data: string }>;
      layers: { id: string; source?: string }[];
    };
    for (const { data } of Object.values(style.sources)) {
      expect(JSON.parse(String(mapFiles(data)?.body)).features.length).toBeGreaterThan(100);
    }
    const ids = style.layers.map(({ id }) => id);
    expect(new Set(ids).size).toBe(ids.length);
    expect(style.layers.filter(({ source }) => source && !style.sources[source])).toEqual([]);
  },
);

it('knows no other files', () => {
  const paths = ['/styles/none', '/styles/toString', '/styles/data/toString', '/Helper'];
  expect(paths.filter((path) => mapFiles(path))).toEqual([]);
});
