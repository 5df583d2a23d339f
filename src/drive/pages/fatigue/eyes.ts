interface Point {
  x: number;
  y: number;
}

/**
 * An eye's points among the landmarks of a face: a corner, two on the upper lid, the other corner, and the two on the lower
 * lid below them, in the order back to the first.
 */
export const LEFT_EYE = [33, 160, 158, 133, 153, 144] as const;
export const RIGHT_EYE = [362, 385, 387, 263, 373, 380] as const;

const NOTHING: Point = { x: 0, y: 0 };

/** How high the eyes stand open, as a part of their width. */
export const earOf = (face: readonly Point[]) => (earOfEye(face, LEFT_EYE) + earOfEye(face, RIGHT_EYE)) / 2;

function earOfEye(face: readonly Point[], eye: typeof LEFT_EYE | typeof RIGHT_EYE) {
  const distance = (a: number, b: number) => {
    const [from = NOTHING, to = NOTHING] = [face[a], face[b]];
    return Math.hypot(from.x - to.x, from.y - to.y);
  };
  const [corner, upper, upperToo, otherCorner, lowerToo, lower] = eye;
  const width = distance(corner, otherCorner);
  // An eye without a width says nothing: it counts as open.
  return width < 0.0001 ? 0.3 : (distance(upper, lower) + distance(upperToo, lowerToo)) / (2 * width);
}
