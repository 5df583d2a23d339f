import svgpath from 'svgpath';

import { GRID, circle, ellipse, hole, lettering, pictogram } from './outlines.mjs';

const C = GRID / 2;

const at = (radius, degrees) => {
  const angle = (degrees * Math.PI) / 180;
  return `${(C + radius * Math.sin(angle)).toFixed(3)} ${(C - radius * Math.cos(angle)).toFixed(3)}`;
};

/** The sign: three vanes that the wind turns round the globe. Each grows from a point to a cut end. */
const vane = (start) =>
  `M${at(11.1, start)}A11.1 11.1 0 0 1 ${at(11.1, start + 104)}L${at(8.9, start + 92)}A10.1 10.1 0 0 0 ${at(11.1, start)}Z`;
const face = vane(20) + vane(140) + vane(260);

/** The lines of a globe without its rim. */
function globeLines(radius, line) {
  const band = (rx, ry) => ellipse(C, C, rx, ry) + hole(ellipse(C, C, rx - line, ry - line / 4));
  const bar = (y) => {
    const half = Math.sqrt((radius - line / 2) ** 2 - (y - C) ** 2);
    return `M${C - half} ${y - line / 2}H${C + half}V${y + line / 2}H${C - half}Z`;
  };
  return (
    band(radius * 0.5, radius - line / 2) +
    `M${C - line / 2} ${C - radius + line / 2}h${line}v${2 * radius - line}h${-line}Z` +
    bar(C - radius * 0.45) +
    bar(C) +
    bar(C + radius * 0.45)
  );
}

/** The globe fills the square: the places that draw it choose its size. */
const globeOf = (radius, line) => circle(C, C, radius) + hole(circle(C, C, radius - line)) + globeLines(radius, line);
const globe = globeOf(11.6, 1.15);
const smallGlobe = globeOf(7.2, 1.05);
const mark = face + smallGlobe;

const square = 'M5 0H19A5 5 0 0 1 24 5V19A5 5 0 0 1 19 24H5A5 5 0 0 1 0 19V5A5 5 0 0 1 5 0Z';
const shrink = (d, scale) => svgpath(d).translate(-C, -C).scale(scale).translate(C, C).toString();
/** The sign cut out of a plate: overlapping holes would fill up again, so the globe is a disc with its lines put back. */
const cutMark = (scale) => hole(shrink(face + circle(C, C, 7.2), scale)) + shrink(globeLines(7.2, 1), scale);

const word = lettering('Torvane', 0, 18.4, 18);
const landscape = mark + svgpath(word.d).translate(27, 0).toString();
const landscapeWidth = 27 + word.width;

const plateWidth = landscapeWidth + 3;
const plate = `M4 0H${plateWidth - 4}A4 4 0 0 1 ${plateWidth} 4V20A4 4 0 0 1 ${plateWidth - 4} 24H4A4 4 0 0 1 0 20V4A4 4 0 0 1 4 0Z`;
const wordOnPlate = hole(svgpath(word.d).scale(0.9).translate(26.5, 1.2).toString());

const pin = svgpath(pictogram('map-marker')).scale(0.66).translate(-0.92, -0.6).toString();

const placed = (name, scale, x, y) => svgpath(pictogram(name)).scale(scale).translate(x, y).toString();

/** A polygon as the map's editor shows it: a line with a handle at each corner. The corners go clockwise. */
function polygon(...corners) {
  const sides = corners.map(([x, y], place) => {
    const [toX, toY] = corners[(place + 1) % corners.length];
    const length = Math.hypot(toX - x, toY - y);
    const [dx, dy] = [(toY - y) / length, (x - toX) / length];
    return `M${x + dx} ${y + dy}L${toX + dx} ${toY + dy}L${toX - dx} ${toY - dy}L${x - dx} ${y - dy}Z`;
  });
  return [...sides, ...corners.map(([x, y]) => circle(x, y, 2.3))].join('');
}

/** A star of uneven points, as a blow is drawn. */
function burst(x, y, radius) {
  const points = [1, 0.45, 0.85, 0.45, 1, 0.45, 0.8, 0.45, 1, 0.45, 0.9, 0.45, 0.95, 0.45].map((reach, place, all) => {
    const angle = (2 * Math.PI * place) / all.length;
    return `${(x + radius * reach * Math.sin(angle)).toFixed(2)} ${(y - radius * reach * Math.cos(angle)).toFixed(2)}`;
  });
  return `M${points.join('L')}Z`;
}

/** Drawings of our own: the signs of the house, and pictures that the icon set lacks. */
export const drawings = {
  mark: { d: mark },
  face: { d: face },
  shadow: { d: svgpath(face).translate(0.3, 0.6).toString() },
  globe: { d: globe },
  ring: { d: circle(C, C, 11.1) + hole(circle(C, C, 9.4)) },
  square_blank: { d: square + hole(shrink(face, 0.8)) },
  word: { d: word.d, width: word.width },
  landscape: { d: landscape, width: landscapeWidth },
  landscape_inverse: { d: plate + cutMark(0.8) + wordOnPlate, width: plateWidth },
  trip: {
    d: pin + 'M6 16H8V17A2 2 0 0 0 10 19H15V21H10A4 4 0 0 1 6 17Z' + circle(18, 20, 3),
  },
  zone: { d: polygon([5, 5], [17, 3.3], [21, 14], [13, 20.7], [3, 17]) },
  // A house that is also a polygon: it stands on the map's home button and on the choice of a zone's shape.
  home_polygon: { d: polygon([12, 4], [20, 10.6], [20, 20], [4, 20], [4, 10.6]) + 'M10 13.5H14V20H10Z' },
  crash: { d: placed('car', 0.8, -1.4, 5.8) + burst(18, 6.2, 6) },
  vehicle_folder: {
    d: 'M1 5Q1 3 3 3H9L11 5H21Q23 5 23 7V19Q23 21 21 21H3Q1 21 1 19Z' + placed('car', 0.68, 3.84, 4.4),
  },
  tray: {
    d: 'M6 4H18L22 13V18Q22 20 20 20H4Q2 20 2 18V13Z' + hole('M7.3 6H16.7L19.8 13H15.5L14.5 15.5H9.5L8.5 13H4.2Z'),
  },
  lanes: { d: 'M2 2H4V22H2ZM20 2H22V6.5H20ZM20 9.75H22V14.25H20ZM20 17.5H22V22H20Z' },
  mixer: {
    d:
      'M16 8H19.5L23 12V17H16ZM17.5 9.5V12H21.2L19 9.5Z' +
      'M1 15H16V17H1ZM1.5 8.5L10.5 4.5L14.5 7.5V11.5L12.5 14H4.5L1.5 11.5Z' +
      circle(6, 18.5, 2.5) +
      circle(19, 18.5, 2.5),
  },
};
