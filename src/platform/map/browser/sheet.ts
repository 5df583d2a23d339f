/**
 * The part of the map library's style sheet that this map uses, and the stage's. Written into the page with the first
 * map, so that pages without one carry none of it.
 */
const SHEET = `
.maplibregl-map{position:relative;overflow:hidden;font:12px/20px sans-serif;-webkit-tap-highlight-color:transparent}
.maplibregl-canary{background-color:salmon}
.maplibregl-canvas{position:absolute;left:0;top:0;outline-offset:-2px}
.maplibregl-canvas-container{width:100%;height:100%}
.maplibregl-canvas-container.maplibregl-interactive{cursor:grab;user-select:none;-webkit-user-select:none}
.maplibregl-canvas-container.maplibregl-interactive:active{cursor:grabbing}
.maplibregl-canvas-container.maplibregl-touch-zoom-rotate{touch-action:pan-x pan-y}
.maplibregl-canvas-container.maplibregl-touch-drag-pan{touch-action:pinch-zoom}
.maplibregl-canvas-container.maplibregl-touch-zoom-rotate.maplibregl-touch-drag-pan{touch-action:none}
.maplibregl-control-container>div{position:absolute;pointer-events:none;z-index:2}
.maplibregl-ctrl-bottom-left{bottom:0;left:0}
.maplibregl-ctrl{pointer-events:auto}
.maplibregl-ctrl-attrib{margin:4px;padding:0 6px;border-radius:4px;background:#ffffffb0;color:#333;font-size:10px;line-height:16px}
.maplibregl-ctrl-attrib:empty,.maplibregl-ctrl-attrib.maplibregl-attrib-empty{display:none}
.maplibregl-ctrl-attrib a{color:inherit;text-decoration:none}
.maplibregl-boxzoom{position:absolute;left:0;top:0;width:0;height:0;border:2px dotted #202020;background:#ffffff80}
.map-still .maplibregl-canvas-container{cursor:default!important;touch-action:auto!important}
.map-stage{position:absolute;left:0;top:0;width:0;height:0;will-change:transform}
.map-signs{position:absolute;will-change:transform;pointer-events:none}
.map-spot{position:absolute;left:0;top:0;display:flex;width:max-content;user-select:none;-webkit-user-select:none}
.map-spot[role=button]{cursor:pointer}
.map-spot:focus-visible{outline:2px solid #3b82f6;outline-offset:2px;border-radius:4px}
.map-spot:has(.map-callout){z-index:1000!important}
.map-spot-sign{width:48px;height:44px;margin:-22px 0 0 -24px}
.map-callout{position:absolute;left:50%;bottom:100%;transform:translate(-50%,-6px);width:max-content;cursor:default}
`;

/**
 * Can be called for each new map. The style element's id in the document is the only record that
 * the rules have been written, so no state is held in this module.
 */
export function addSheet() {
  // A second map finds the element of the first and adds nothing. Were the element taken out of
  // the page, the next call would write it again.
  if (document.getElementById('map-sheet')) return;
  const sheet = document.createElement('style');
  // Must stay the same as the id looked up above, or each call would append another copy.
  sheet.id = 'map-sheet';
  // Set as plain text, so the `>` in a selector is not read as markup.
  sheet.textContent = SHEET;
  // The rules count from here on. Standing last in the head, they win over equally specific ones
  // from style sheets before them, and lose to those of sheets appended later.
  document.head.append(sheet);
}
