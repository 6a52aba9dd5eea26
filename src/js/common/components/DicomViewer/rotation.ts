export type Point = readonly [x: number, y: number];

type Turn = {
  /** In degrees. */
  angle: number;
  /** 1 with the clock, -1 against it. */
  sense: 1 | -1;
};

/** How far a pointer has gone round a centre; y grows downwards. */
export function angleBetweenPoints(centre: Point, from: Point, to: Point): Turn {
  const [fromX, fromY] = [from[0] - centre[0], from[1] - centre[1]];
  const [toX, toY] = [to[0] - centre[0], to[1] - centre[1]];
  const across = fromX * toY - fromY * toX;
  const along = fromX * toX + fromY * toY;
  return { angle: (Math.atan2(Math.abs(across), along) * 180) / Math.PI, sense: across < 0 ? -1 : 1 };
}

/** The picture turns with the pointer, about its own centre wherever that has been moved to. */
export function PATCHED_ROTATE_STRATEGY(rotation: number, centre: Point, from: Point, to: Point): number {
  const { angle, sense } = angleBetweenPoints(centre, from, to);
  return (rotation + sense * angle + 360) % 360;
}
