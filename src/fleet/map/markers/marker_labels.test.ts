import { LabelRoom } from './marker_labels';

const region = { latitude: 4, longitude: 9, latitudeDelta: 0.05, longitudeDelta: 0.03 };
const vehicle = (vindex: number, lt: number, lg: number) => ({ vindex, lt, lg, tag: `LT ${vindex} AA` });

test('names that would cover each other give way, and changes elsewhere leave them alone', () => {
  const labels = new LabelRoom();
  const named = () => [101, 102, 103].filter(labels.hasRoom);
  const first = vehicle(101, 4, 9);
  const neighbour = vehicle(102, 4, 9.0003);
  const far = vehicle(103, 4, 9.01);

  labels.arrange([first, neighbour, far], region, 14);
  expect(named()).toEqual([101, 103]);

  // The first drives off: its neighbour, which did not change, is not drawn again until the map rests elsewhere.
  const gone = vehicle(101, 4.01, 9);
  labels.arrange([gone, neighbour, far], region, 14);
  expect(named()).toEqual([101, 103]);
  const elsewhere = { ...region };
  labels.arrange([gone, neighbour, far], elsewhere, 14);
  expect(named()).toEqual([101, 102, 103]);

  // One that comes near gives way, though it stands first in the list.
  labels.arrange([vehicle(101, 4, 9.0101), neighbour, far], elsewhere, 14);
  expect(named()).toEqual([102, 103]);
});
