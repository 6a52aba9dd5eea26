/*
 * Draws a decision map as an SVG and derives from the same boxes the hotspots that lie over it.
 * Questions run down the left column, each with its answer to the right; the drawing joins them by
 * position in the two lists. Lines and boxes become strings once, when the module loads.
 */
import type { PathwayHotspot } from "../../src/js/common/records/services/ServiceRecord";

/**
 * Leaves a margin around the boxes: the rightmost ends at 460 + 280 = 740, the lowest at 680 + 90
 * = 770.
 */
const WIDTH = 800;
const HEIGHT = 810;
/**
 * One size for drawing and hotspots, so what can be clicked is just what is seen.
 */
const BOX = { width: 280, height: 90 };

type Box = { x: number; y: number; lines: string[]; colour?: string };

const START: Box = { x: 60, y: 40, lines: ["Adult with hip pain"] };

/**
 * The order counts: each question's "Yes" leads to the answer with the same index, and "No" to the
 * next question.
 */
const QUESTIONS: Box[] = [
  { x: 60, y: 200, lines: ["Fall, fever, or", "unable to bear weight?"] },
  { x: 60, y: 360, lines: ["Known fragility fracture", "or low bone density?"] },
  { x: 60, y: 520, lines: ["Pain for more", "than 6 weeks?"] },
];

/** What can be chosen on the map, or tells more. */
const ANSWERS: (Box & Pick<PathwayHotspot, "type" | "triageHub" | "content">)[] = [
  {
    x: 460,
    y: 200,
    lines: ["Emergency", "department today"],
    colour: "#fdeeed",
    type: "Information",
    content: "<p>Send the patient to the <b>emergency department</b> today. This needs no request for advice.</p>",
  },
  {
    x: 460,
    y: 360,
    lines: ["Osteoporosis service"],
    colour: "#e8f1f6",
    type: "TriageHub",
    triageHub: { id: 822, name: "Osteoporosis service" },
  },
  {
    x: 460,
    y: 520,
    lines: ["Hip clinic"],
    colour: "#e8f1f6",
    type: "TriageHub",
    triageHub: { id: 821, name: "Hip clinic" },
  },
  {
    x: 60,
    y: 680,
    lines: ["Exercise and pain relief"],
    colour: "#f2f5f7",
    type: "Information",
    content: "<p>Offer exercise and simple pain relief, and see the patient again after <b>6 weeks</b>.</p>",
  },
];

/**
 * Text and colour serve the drawing alone and are taken out; position, type and content stay.
 */
export const HIP_PAIN_HOTSPOTS: PathwayHotspot[] = ANSWERS.map(({ lines: _lines, colour: _colour, ...hotspot }) => ({
  ...hotspot,
  ...BOX,
}));

const middle = ({ x, y }: Box) => ({ x: x + BOX.width / 2, y: y + BOX.height / 2 });

function drawBox(box: Box): string {
  const { x, y } = middle(box);
  // Centres the lines of text around the middle. In a box at y 200 the middle is 245, so two lines
  // stand at 239 and 265, and a single one at 252.
  const top = y + 7 - (box.lines.length - 1) * 13;
  const lines = box.lines.map((line, index) => `<text x="${x}" y="${top + index * 26}">${line}</text>`);
  const frame = `<rect x="${box.x}" y="${box.y}" width="${BOX.width}" height="${BOX.height}" rx="8"`;
  return `${frame} fill="${box.colour ?? "#fff"}" stroke="#2b7294" stroke-width="2"/>${lines.join("")}`;
}

/** The boxes are drawn over the ends of the lines. */
function drawPath(from: Box, to: Box, answer = ""): string {
  const start = middle(from);
  const end = middle(to);
  // Boxes of one column share their x. Otherwise the line is taken to be level, and its label
  // stands 12 above the start.
  const isDown = start.x === end.x;
  const label = isDown
    ? `<text x="${start.x + 28}" y="${(start.y + end.y) / 2 + 6}">${answer}</text>`
    : `<text x="${(start.x + end.x) / 2}" y="${start.y - 12}">${answer}</text>`;
  return `<path d="M${start.x} ${start.y}L${end.x} ${end.y}" stroke="#5b6b76" stroke-width="2"/>${label}`;
}

function drawMap(): string {
  // The last answer closes the column, as the "No" of the last question.
  const down = [START, ...QUESTIONS, ANSWERS[3] as Box];
  // The first line comes from the start box, which asks nothing, and so has no label.
  const paths = [
    ...down.slice(1).map((box, index) => drawPath(down[index] as Box, box, index > 0 ? "No" : "")),
    ...QUESTIONS.map((question, index) => drawPath(question, ANSWERS[index] as Box, "Yes")),
  ];
  const boxes = [START, ...QUESTIONS, ...ANSWERS].map(drawBox);
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" font-family="sans-serif" font-size="20" text-anchor="middle" fill="#24323b"><rect width="100%" height="100%" fill="#fff"/>${paths.join("")}${boxes.join("")}</svg>`;
}

/** The way from a patient's complaint to the triage hub that sees to it. */
export const HIP_PAIN_MAP = { type: "image/svg+xml", bytes: Buffer.from(drawMap()) };
