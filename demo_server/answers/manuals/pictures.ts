/** Pictures that a page brings along in its text. */
const dataAddress = (width: number, height: number, shapes: string) =>
  `data:image/svg+xml;base64,${Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" ` +
      `font-family="Helvetica,Arial,sans-serif" font-size="14">${shapes}</svg>`,
  ).toString('base64')}`;

/**
 * The order decides the place in the legend, filled row by row in two columns. The meanings go
 * into the SVG unescaped, so they must hold no < or &. Accents are fine: the text is encoded as
 * UTF-8, which XML assumes by default.
 */
const STATES = [
  ['#22c55e', 'En marche'],
  ['#3b82f6', 'À l’arrêt'],
  ['#9ca3af', 'Hors ligne'],
  ['#ef4444', 'En alarme'],
] as const;

/** The map's signs with what they mean. */
export const LEGEND = dataAddress(
  320,
  150,
  '<rect width="320" height="150" rx="8" fill="#eef2f5"/><path d="M0 105L320 60M190 0L235 150" stroke="#fff" stroke-width="16"/>' +
    STATES.map(([color, meaning], index) => {
      // The middle of the state's dot, to which arrow and text are placed. Index 0 gives 36, 42;
      // index 3 is the second column of the second row: 36 + 152 = 188 and 42 + 64 = 106, with its
      // text starting at 204, 111.
      const [x, y] = [36 + (index % 2) * 152, 42 + Math.floor(index / 2) * 64];
      return (
        `<path d="M${x} ${y - 20}l7 13h-14z" fill="${color}"/><circle cx="${x}" cy="${y}" r="7" fill="${color}" ` +
        `stroke="#fff" stroke-width="2"/><text x="${x + 16}" y="${y + 5}" fill="#111827">${meaning}</text>`
      );
    }).join(''),
);

/**
 * From top to bottom as they leave the tracker's box, at heights 40, 70 and 100. The box reaches
 * from 24 to 116, so a fourth wire, at 130, would start below it. The alt text in the handbook
 * names the same wires in the same order.
 */
const WIRES = [
  ['#dc2626', 'Permanent plus · 3 A'],
  ['#111827', 'Ground'],
  ['#eab308', 'Ignition'],
] as const;

/** The tracker's three wires. */
export const WIRING = dataAddress(
  320,
  140,
  '<rect width="320" height="140" rx="8" fill="#eef2f5"/><rect x="16" y="24" width="84" height="92" rx="8" fill="#374151"/>' +
    '<text x="58" y="75" fill="#fff" text-anchor="middle">Tracker</text>' +
    WIRES.map(
      ([color, end], index) =>
        `<path d="M100 ${40 + index * 30}h50" stroke="${color}" stroke-width="4"/>` +
        `<text x="160" y="${45 + index * 30}" fill="#111827">${end}</text>`,
    ).join(''),
);
