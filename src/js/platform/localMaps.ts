import classes from "./localMaps.module.css";
import type { Bounds, MapView, Pixel, Point } from "./maps";

/** The width of the whole world at zoom 0, in pixels; each level doubles it. */
const WORLD = 256;
const [FARTHEST, NEAREST] = [2, 20];
/** Where the projection ends. */
const LAST_LATITUDE = 85;
/** What is to be seen stays so far away from the edges, and off the buttons. */
const MARGIN = { x: 48, y: 88 };
const STEP = 80;
const ARROWS: Record<string, Pixel> = {
  ArrowLeft: { x: -STEP, y: 0 },
  ArrowRight: { x: STEP, y: 0 },
  ArrowUp: { x: 0, y: -STEP },
  ArrowDown: { x: 0, y: STEP },
};

const within = (least: number, value: number, most: number): number => Math.min(Math.max(value, least), most);

/** Web Mercator, as the maps service has it: the world is a square with sides of 1. */
function onSquare({ lat, lng }: Point): Pixel {
  const latitude = within(-LAST_LATITUDE, lat, LAST_LATITUDE);
  return { x: lng / 360 + 0.5, y: 0.5 - Math.atanh(Math.sin((latitude * Math.PI) / 180)) / (2 * Math.PI) };
}

/** A map without pictures, for where the maps service has no key: everything is in its place on a plain ground. */
export function drawMap(place: HTMLElement, start: Point, startZoom: number): MapView {
  const ground = make("div", { className: classes.ground, tabIndex: 0, role: "application", ariaLabel: "Map ground" });
  const layer = make("div", { className: classes.layer });
  const note = make("p", { className: classes.note, textContent: "Map pictures are not set up." });
  const nearer = make("button", { type: "button", textContent: "+", ariaLabel: "Zoom in", onclick: () => zoomBy(1) });
  const farther = make("button", {
    type: "button",
    textContent: "−",
    ariaLabel: "Zoom out",
    onclick: () => zoomBy(-1),
  });
  const buttons = make("div", { className: classes.buttons });
  buttons.append(nearer, farther);
  place.replaceChildren(ground, layer, note, buttons);

  let middle = onSquare(start);
  let zoom = startZoom;
  let size = { width: place.clientWidth, height: place.clientHeight };
  const scale = (): number => WORLD * 2 ** zoom;
  const pixelOf = ({ x, y }: Pixel): Pixel => ({
    x: (x - middle.x) * scale() + size.width / 2,
    y: (y - middle.y) * scale() + size.height / 2,
  });

  function show(next: Pixel, nextZoom = zoom): void {
    zoom = within(FARTHEST, nextZoom, NEAREST);
    middle = { x: within(0, next.x, 1), y: within(0, next.y, 1) };
    const corner = pixelOf({ x: 0, y: 0 });
    ground.style.backgroundPosition = `${corner.x % WORLD}px ${corner.y % WORLD}px`;
    layer.dispatchEvent(new Event("moved"));
  }

  /** What has to be in view, until a hand moves the map. */
  let wanted: Bounds | null = null;
  function bringInView(bounds: Bounds): void {
    wanted = bounds;
    const { north, south, east, west } = bounds;
    const [from, to] = [onSquare({ lat: north, lng: west }), onSquare({ lat: south, lng: east })];
    const zoomFor = (room: number, share: number): number => Math.log2(Math.max(room, 1) / share / WORLD);
    const nextZoom = Math.min(
      zoomFor(size.width - 2 * MARGIN.x, to.x - from.x),
      zoomFor(size.height - 2 * MARGIN.y, to.y - from.y),
    );
    show({ x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 }, nextZoom);
  }
  function centre(next: Pixel, nextZoom?: number): void {
    wanted = null;
    show(next, nextZoom);
  }
  const moveBy = ({ x, y }: Pixel): void => centre({ x: middle.x + x / scale(), y: middle.y + y / scale() });

  /** What is at `spot`, counted from the middle, stays there. */
  function zoomBy(levels: number, spot: Pixel = { x: 0, y: 0 }): void {
    const former = scale();
    zoom = within(FARTHEST, zoom + levels, NEAREST);
    const share = scale() / former - 1;
    moveBy({ x: spot.x * share, y: spot.y * share });
  }

  let held: Pixel | null = null;
  ground.onpointerdown = ({ pointerId, isPrimary, x, y }) => {
    if (!isPrimary) return;
    held = { x, y };
    ground.setPointerCapture(pointerId);
  };
  ground.onpointermove = ({ isPrimary, x, y }) => {
    if (!held || !isPrimary) return;
    moveBy({ x: held.x - x, y: held.y - y });
    held = { x, y };
  };
  ground.onlostpointercapture = () => {
    held = null;
  };
  // The wheel alone scrolls the page. With this key it also comes from two fingers on a touchpad.
  ground.onwheel = (event) => {
    if (!event.ctrlKey) return;
    event.preventDefault();
    zoomBy(-event.deltaY / 100, { x: event.offsetX - size.width / 2, y: event.offsetY - size.height / 2 });
  };
  ground.onkeydown = (event) => {
    const way = ARROWS[event.key];
    if (!way) return;
    event.preventDefault();
    moveBy(way);
  };
  new ResizeObserver(() => {
    size = { width: place.clientWidth, height: place.clientHeight };
    if (wanted) bringInView(wanted);
    else show(middle);
  }).observe(place);

  return {
    layer,
    size: () => size,
    pixelOf: (point) => pixelOf(onSquare(point)),
    centre: (point, nextZoom) => centre(onSquare(point), nextZoom),
    fit: bringInView,
    async drawRoute() {
      throw new Error("The roads are known to the maps service alone.");
    },
  };
}

const make = <Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]>,
): HTMLElementTagNameMap[Tag] => Object.assign(document.createElement(tag), properties);
