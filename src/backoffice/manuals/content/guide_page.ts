/*
 * Puts an entry's HTML into a complete page with its own style sheet, coloured for the light or
 * the dark theme. The text goes in as it is, because its tags are meant to be rendered.
 */
import { TONES } from '@/core/theme/tones';

import { MANUALS } from '../../kit';

/** The page that shows an entry's text. Whoever wrote the text is not trusted: it is for a `lifeless` web view. */
export function wrapGuideHtml(body: string, dark: boolean) {
  // The colours are matched by position, so both lists must keep the same order and length.
  const [ground, ink, quiet, code, line] = dark
    ? ['#111827', '#e5e7eb', TONES.gray, '#1f2937', '#374151']
    : [TONES.white, '#111827', '#6b7280', '#f3f4f6', '#e5e7eb'];
  // Wide tables and code scroll sideways inside themselves and images shrink to the page, so one
  // broad element doesn't widen the whole text.
  return `<!DOCTYPE html>
<html>
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=3">
<style>
body { margin: 0; padding: 16px; background: ${ground}; color: ${ink}; font: 15px/1.6 system-ui, Roboto, "Helvetica Neue",
  sans-serif; overflow-wrap: break-word }
h1, h2, h3 { margin: 1.2em 0 0.5em; line-height: 1.3 }
h1 { font-size: 20px }
h2 { font-size: 17px }
h3 { font-size: 15px }
p { margin: 0 0 0.9em }
a { color: #3b82f6 }
code, pre { background: ${code}; border-radius: 6px }
code { padding: 1px 4px; font-size: 13px }
pre { padding: 10px; overflow-x: auto }
img { max-width: 100%; height: auto; border-radius: 8px }
table { display: block; width: 100%; margin: 0 0 0.9em; overflow-x: auto; border-collapse: collapse }
th, td { padding: 6px 8px; border: 1px solid ${line}; font-size: 14px }
blockquote { margin: 0 0 1em; padding: 0.4em 12px; border-left: 3px solid ${MANUALS.accent}; color: ${quiet} }
</style>
</head>
<body>${body}</body>
</html>`;
}
