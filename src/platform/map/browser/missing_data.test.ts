import { fetchMissingData } from './missing_data';

test('streets that did not come are fetched again, and what the page draws itself is not', () => {
  jest.useFakeTimers();
  const told = jest.spyOn(console, 'error').mockImplementation();
  const source = { setUrl: jest.fn(), setData: jest.fn() };
  let fail: (failure: object) => void = () => undefined;
  const map = { on: (_: string, listener: typeof fail) => void (fail = listener), getSource: () => source };
  const end = fetchMissingData(map as never, 8000);

  const error = new Error('Failed to fetch');
  fail({ error, sourceId: 'city', source: { type: 'geojson', data: '/city' } });
  fail({ error, sourceId: 'planet', source: { type: 'vector', url: '/planet' } });
  expect(source.setData).not.toHaveBeenCalled();
  jest.advanceTimersByTime(8000);
  expect([source.setData.mock.calls, source.setUrl.mock.calls]).toEqual([[['/city']], [['/planet']]]);

  fail({ error, sourceId: 'shapes', source: { type: 'geojson', data: { features: [] } } });
  fail({ error, sourceId: 'planet', source: { type: 'vector', url: '/planet' }, tile: {} });
  expect(told).toHaveBeenCalledTimes(2);
  fail({ error, sourceId: 'city', source: { type: 'geojson', data: '/city' } });
  end();
  jest.runAllTimers();
  expect([source.setData.mock.calls.length, source.setUrl.mock.calls.length]).toEqual([1, 1]);
  told.mockRestore();
  jest.useRealTimers();
});
