import dayjs from "dayjs";
import { encode } from "jpeg-js";
import type { Upload } from "../../fields";
import { type Colour, draw, type Picture, plain } from "./drawing";
import { drawnOnce } from "./drawnOnce";
import { withExif } from "./exif";
import { movieFile } from "./movieFile";
import { pdfFile } from "./pdfFile";

const SKIN: Colour = [226, 184, 160];

const QUALITY = 85;

const drawnForearm = drawnOnce(() => {
  const { width, height, pixels } = draw(plain(480, 360, SKIN), [
    [0.5, 0.37, 0.45, 0.33, [233, 192, 168]],
    [0.52, 0.38, 0.09, 0.07, [150, 96, 76]],
    [0.55, 0.36, 0.05, 0.04, [104, 60, 50]],
    [0.3, 0.2, 0.01, 0.01, [190, 120, 100]],
  ]);
  return encode({ width, height, data: pixels }, QUALITY).data;
});

/** A picture that says when and with what it was taken. */
export function photograph(): Upload {
  const bytes = withExif(drawnForearm(), {
    ImageDescription: "Mole on the left forearm",
    Make: "Vornalix",
    Model: "Demo",
    DateTime: dayjs().subtract(3, "day").format("YYYY:MM:DD HH:mm:ss"),
  });
  return { name: "Left forearm.jpg", type: "image/jpeg", bytes };
}

/** Two pages. */
export function letter(): Upload {
  const bytes = pdfFile([
    [
      "Dermatology clinic",
      "Northmoor General Hospital",
      "",
      "Thank you for sending the pictures of the mole on the left forearm.",
      "It has two colours and an uneven edge, so we would like to see it in clinic",
      "within two weeks.",
      "",
      "What we found so far is on the next page.",
    ],
    ["Findings", "Size: 7 mm by 5 mm", "Border: uneven on the upper right side", "Colour: two shades of brown"],
  ]);
  return { name: "Clinic letter.pdf", type: "application/pdf", bytes };
}

const drawnTremor = drawnOnce(() => {
  const table = plain(160, 112, [70, 120, 150]);
  const hand = (at: number): Picture =>
    draw(table, [[0.5 + 0.04 * Math.sin(at * Math.PI * 0.8), 0.35, 0.2, 0.12, SKIN]]);
  return movieFile([hand(0), ...Array.from({ length: 9 }, (_, index) => hand(index + 1))], 10);
});

/** One second, again and again the same tremor. */
export const recording = (): Upload => ({
  name: "Tremor of the right hand.mp4",
  type: "video/mp4",
  bytes: drawnTremor(),
});
