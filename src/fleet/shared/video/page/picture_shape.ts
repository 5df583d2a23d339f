/** Frame sizes of cameras whose pixels are not square, with the shape in which their picture is meant to be seen. */
const NON_CARRES: Readonly<Record<string, number | undefined>> = {
  '720x576': 4 / 3,
  '704x576': 16 / 9,
  '352x576': 4 / 3,
  '352x288': 4 / 3,
  '720x480': 4 / 3,
  '704x480': 4 / 3,
  '352x480': 4 / 3,
  '352x240': 4 / 3,
};

/** "16:9", "16/9" or "1.78" as a number; undefined when it is no sensible shape. */
function parseRatio(text: string): number | undefined {
  const pair = /^(\d+(?:\.\d+)?)\s*[:/]\s*(\d+(?:\.\d+)?)$/.exec(text.trim());
  if (pair) {
    const [width, height] = [Number(pair[1]), Number(pair[2])];
    return width > 0 && height > 0 ? width / height : undefined;
  }
  const single = Number.parseFloat(text);
  return single > 0.2 && single < 6 ? single : undefined;
}

/** The shape to stretch a frame to, or undefined when it is right as it is. */
export function stretchedRatio(width: number, height: number, dar: string | null): number | undefined {
  const wanted = (dar && parseRatio(dar)) || NON_CARRES[`${width}x${height}`];
  return wanted && Math.abs(wanted / (width / height) - 1) > 0.01 ? wanted : undefined;
}

/** The largest box of a shape within the window. */
export function largestBox(ratio: number, width: number, height: number) {
  const tall = width / ratio;
  return tall > height ? { width: height * ratio, height } : { width, height: tall };
}
