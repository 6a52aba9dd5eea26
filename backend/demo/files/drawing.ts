export type Colour = readonly [red: number, green: number, blue: number];

/** An ellipse: its centre, half its width and half its height, as parts of the picture's width. */
export type Ellipse = [x: number, y: number, halfWidth: number, halfHeight: number, colour: Colour];

/** Four bytes a pixel, line after line: red, green, blue and how opaque it is. */
export type Picture = { width: number; height: number; pixels: Uint8Array };

export const grey = (brightness: number): Colour => [brightness, brightness, brightness];

/** Ellipses on a ground or on a former picture, the last on top; their edges are soft. */
export function draw(ground: Picture, ellipses: Ellipse[]): Picture {
  const { width, height } = ground;
  const pixels = Uint8Array.from(ground.pixels);
  for (const [x, y, halfWidth, halfHeight, colour] of ellipses) {
    const sharpness = width * Math.min(halfWidth, halfHeight);
    const [top, bottom] = within(height, (y - halfHeight) * width, (y + halfHeight) * width);
    const [left, right] = within(width, (x - halfWidth) * width, (x + halfWidth) * width);
    for (let row = top; row < bottom; row++) {
      const down = (row / width - y) / halfHeight;
      for (let column = left; column < right; column++) {
        const across = (column / width - x) / halfWidth;
        const cover = Math.min(1, (1 - Math.sqrt(across * across + down * down)) * sharpness);
        if (cover <= 0) continue;
        const start = 4 * (row * width + column);
        for (let channel = 0; channel < 3; channel++) {
          const former = pixels[start + channel] as number;
          pixels[start + channel] = former + cover * ((colour[channel] as number) - former);
        }
      }
    }
  }
  return { width, height, pixels };
}

export const plain = (width: number, height: number, colour: Colour): Picture => ({
  width,
  height,
  pixels: Buffer.alloc(4 * width * height, Buffer.of(...colour, 255)),
});

const within = (end: number, from: number, to: number): [number, number] => [
  Math.max(0, Math.floor(from)),
  Math.min(end, Math.ceil(to)),
];
