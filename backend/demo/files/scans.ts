import dayjs from "dayjs";
import { zipSync } from "fflate";
import type { Upload } from "../../fields";
import { dicomFile, type Scan } from "./dicomFile";
import { draw, type Ellipse, grey, type Picture, plain } from "./drawing";
import { drawnOnce } from "./drawnOnce";

type Patient = Scan["patient"];

const SIZE = 192;
const BEATS = 12;

const BONE = grey(250);
const TISSUE = grey(140);
const AIR = grey(30);

/** A slice through a chest, as simple as a drawing on a whiteboard. */
function drawChest(lung = 0.22): Picture {
  return draw(plain(SIZE, SIZE, grey(0)), [
    [0.5, 0.52, 0.44, 0.34, grey(115)],
    [0.5, 0.52, 0.41, 0.31, TISSUE],
    [0.3, 0.5, 0.15, lung, AIR],
    [0.7, 0.5, 0.15, lung, AIR],
    [0.5, 0.74, 0.06, 0.05, BONE],
    [0.5, 0.74, 0.025, 0.02, TISSUE],
    // The marker of the patient's right side.
    [0.06, 0.08, 0.02, 0.02, BONE],
  ]);
}

/** It fills from 0 to 1. */
function heart(fill: number): Ellipse[] {
  const size = 0.11 + 0.03 * fill;
  return [
    [0.55, 0.44, size, size * 0.9, grey(180)],
    [0.55, 0.44, size * 0.6, size * 0.5, grey(215)],
  ];
}

/** A scan has no colours: one byte of four says all. */
function frame(chest: Picture, fill = 0.5): Uint8Array {
  const { pixels } = draw(chest, heart(fill));
  return new Uint8Array(pixels.length / 4).map((_, index) => pixels[4 * index] as number);
}

// A file takes copies of its frames.
const chest = drawnOnce(() => frame(drawChest()));
const beatingHeart = drawnOnce(() => {
  const ground = drawChest();
  return Array.from({ length: BEATS }, (_, beat) => frame(ground, (1 - Math.cos((2 * Math.PI * beat) / BEATS)) / 2));
});
const slices = drawnOnce(() => [
  { name: "Chest, upper.dcm", pixels: frame(drawChest(0.17)) },
  { name: "Chest & heart.dcm", pixels: chest() },
  { name: "Chest, lower.dcm", pixels: frame(drawChest(0.19)) },
]);

const daysAgo = (days: number) => dayjs().subtract(days, "day").hour(10).minute(24).second(7);

const study = (name: string, bytes: Buffer): Upload => ({ name, type: "application/dicom", bytes });

/** One frame. */
export const chestScan = (patient: Patient): Upload =>
  study("Chest.dcm", dicomFile({ patient, taken: daysAgo(9), size: SIZE, frames: [chest()] }));

/** Twelve frames: one beat of the heart. */
export const heartScan = (patient: Patient): Upload =>
  study("Heart, one beat.dcm", dicomFile({ patient, taken: daysAgo(8), size: SIZE, frames: beatingHeart() }));

/** Three files in one. */
export function scanArchive(patient: Patient): Upload {
  const taken = daysAgo(7);
  const files = slices().map(({ name, pixels }, index) => [
    name,
    dicomFile({ patient, taken, size: SIZE, frames: [pixels], instance: index + 1 }),
  ]);
  const bytes = Buffer.from(zipSync(Object.fromEntries(files), { level: 0 }));
  return { name: "Chest in three slices.zip", type: "application/zip", bytes };
}
