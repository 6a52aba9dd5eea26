import type { Picture } from "./drawing";

/**
 * H.264 in its simplest form: every picture stands for itself and is stored as it is. That is large for what it shows,
 * and needs no encoder.
 */

/** Pictures are stored in squares of so many pixels. */
const SQUARE = 16;

/** One that every player knows. */
export const PROFILE = [0x42, 0xc0, 0x1e];

const STORED_SQUARE = number(25);

/** How large the pictures are. */
export function sequenceParameters({ width, height }: Picture): Buffer {
  const size = number(width / SQUARE - 1) + number(height / SQUARE - 1);
  const bits = `${[0, 0, 2, 0].map(number).join("")}0${size}1100`;
  return Buffer.concat([Buffer.of(0x67, ...PROFILE), packed(`${bits}1`)]);
}

export const PICTURE_PARAMETERS = Buffer.concat([Buffer.of(0x68), packed("11001110001111001")]);

/** Width and height are multiples of 16. */
export function storedPicture({ width, height, pixels }: Picture, index: number): Buffer {
  // Neighbours in the stream are told apart by a number that changes.
  const header = `${[0, 7, 0].map(number).join("")}0000${number(index % 2)}00${number(0)}${number(1)}`;
  const parts: Uint8Array[] = [Buffer.of(0x65)];
  for (let top = 0; top < height; top += SQUARE) {
    for (let left = 0; left < width; left += SQUARE) {
      const isFirst = top + left === 0;
      parts.push(packed(isFirst ? header + STORED_SQUARE : STORED_SQUARE), square(pixels, width, top, left));
    }
  }
  return Buffer.concat([...parts, Buffer.of(0x80)]);
}

/** Brightness for each pixel, two measures of colour for each four; no value is so small that it could end the picture. */
function square(pixels: Uint8Array, width: number, top: number, left: number): Buffer {
  const values: number[] = [];
  function add(step: number, ground: number, [red, green, blue]: [number, number, number]): void {
    for (let row = top; row < top + SQUARE; row += step) {
      for (let column = left; column < left + SQUARE; column += step) {
        const [r = 0, g = 0, b = 0] = pixels.subarray(4 * (row * width + column));
        values.push(ground + (red * r + green * g + blue * b) / 256);
      }
    }
  }
  add(1, 16, [66, 129, 25]);
  add(2, 128, [-38, -74, 112]);
  add(2, 128, [112, -94, -18]);
  return Buffer.from(values);
}

/** As many zeros in front as digits follow the first one. */
function number(value: number): string {
  const digits = (value + 1).toString(2);
  return "0".repeat(digits.length - 1) + digits;
}

function packed(bits: string): Buffer {
  const bytes = bits.match(/.{1,8}/g) ?? [];
  return Buffer.from(bytes.map((byte) => Number.parseInt(byte.padEnd(8, "0"), 2)));
}
