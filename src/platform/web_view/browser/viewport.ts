/**
 * A frame ignores the viewport tag. This does for it what a phone does: a page that names its width is shrunk to fit, and
 * is zoomed by pinching, by the wheel with the control key (which is what a touchpad sends) or by a double tap. The
 * body is scaled as a picture, so that no line breaks elsewhere.
 */
export const VIEWPORT = `<script>(function () {
  var LARGEST = 5;
  var root = document.documentElement;
  var style = document.head.appendChild(document.createElement('style'));
  var width = 0, scale = 1, left = 0, zoom = 1, spread = 0;

  function fitting() { return Math.min(1, root.clientWidth / width); }

  /** What lies at x and y of the frame stays there. */
  function show(x, y) {
    var tag = document.querySelector('meta[name="viewport"]');
    width = Number((/(?:^|[ ,])width=(\\d+)/.exec(tag ? tag.content : '') || [])[1]);
    if (!width || !root.clientWidth) return;
    var atX = (scrollX + x - left) / scale, atY = (scrollY + y) / scale, before = scale;
    zoom = Math.max(1, Math.min(zoom, LARGEST / fitting()));
    scale = fitting() * zoom;
    left = Math.max(0, (root.clientWidth - width * scale) / 2);
    style.textContent = 'body { position: absolute; top: 0; left: ' + left + 'px; width: ' + width + 'px;' +
      'transform-origin: 0 0; transform: scale(' + scale + '); }';
    if (scale !== before) scrollTo(atX * scale + left - x, atY * scale - y);
  }

  function refit() { show(0, 0); }

  function apart(touches) {
    return Math.hypot(touches[0].clientX - touches[1].clientX, touches[0].clientY - touches[1].clientY);
  }

  root.style.cssText = 'overflow-y: scroll; touch-action: pan-x pan-y';
  addEventListener('resize', refit);
  addEventListener('DOMContentLoaded', function () {
    var tag = document.querySelector('meta[name="viewport"]');
    if (tag) new MutationObserver(refit).observe(tag, { attributes: true });
    refit();
  });
  addEventListener('wheel', function (event) {
    if (!event.ctrlKey) return;
    event.preventDefault();
    zoom *= Math.exp(-Math.max(-25, Math.min(25, event.deltaY)) / 100);
    show(event.clientX, event.clientY);
  }, { passive: false });
  addEventListener('touchstart', function (event) {
    if (event.touches.length === 2) spread = apart(event.touches);
  });
  addEventListener('touchmove', function (event) {
    var touches = event.touches;
    if (touches.length !== 2 || !spread) return;
    if (event.cancelable) event.preventDefault();
    zoom *= apart(touches) / spread;
    spread = apart(touches);
    show((touches[0].clientX + touches[1].clientX) / 2, (touches[0].clientY + touches[1].clientY) / 2);
  }, { passive: false });
  addEventListener('dblclick', function (event) {
    if (zoom === 1 && fitting() === 1) return;
    getSelection().removeAllRanges();
    zoom = zoom > 1 ? 1 : 1 / fitting();
    show(event.clientX, event.clientY);
  });
})();</script>`;
