/*
 * Draws an icon, chosen by name, as inline SVG inside a span. The drawings are made once, when the
 * module loads, by a helper that gives each its own coordinates and lets it fill its box. The span
 * then sets the size and the fill, which shapes without a fill of their own inherit.
 */
import type { CSSProperties, HTMLAttributes, ReactElement, ReactNode } from "react";

/**
 * Has to stand above the drawings, which read it while the module loads. It ends with a closed
 * shape, so the medal can append a path that begins with its own "M".
 */
const STEM_RIBBONS =
  "M110 160 20 30A18 18 0 0 1 35 2h102a35 35 0 0 1 30 17l74 124a172 172 0 0 0-131 17zm367-158H375a35 35 0 0 0-30 17l-74 124c48 2 93 17 131 43l90-156a18 18 0 0 0-15-28z";

/** Drawings that are coloured and sized like text; the fixed colours are part of what they depict. */
export const INLINE_ICONS = {
  arrowLeft: drawing(512, 512, <path fill="#fff" d="M340 40 380 80 204 256l176 176-40 40L124 256z" />),
  arrowRight: drawing(512, 512, <path fill="#fff" d="m172 40-40 40 176 176-176 176 40 40 216-216z" />),
  close: drawing(
    512,
    512,
    <path fill="#fff" d="m96 40 160 160L416 40l56 56-160 160 160 160-56 56-160-160L96 472l-56-56 160-160L40 96z" />,
  ),
  howToReg: drawing(
    24,
    24,
    <path d="M11 12a4 4 0 1 0 0-8 4 4 0 0 0 0 8zm0 2c-2.7 0-8 1.3-8 4v2h9l-2.5-2.6 2.2-2.2 1 1c-.6-.1-1.2-.2-1.7-.2zm4.3 5.9L12 16.6l1.4-1.4 1.9 1.9 4.8-4.9 1.4 1.4z" />,
  ),
  launch: drawing(
    24,
    24,
    <path d="M19 19H5V5h7V3H5a2 2 0 0 0-2 2v14c0 1.1.9 2 2 2h14a2 2 0 0 0 2-2v-7h-2zM14 3v2h3.6l-9.8 9.8 1.4 1.4L19 6.4V10h2V3z" />,
  ),
  robot: drawing(
    640,
    512,
    <path
      fillRule="evenodd"
      d="M288 96V32a32 32 0 0 1 64 0v64h128a64 64 0 0 1 64 64v288a64 64 0 0 1-64 64H160a64 64 0 0 1-64-64V160a64 64 0 0 1 64-64zM224 216a40 40 0 1 0 0 80 40 40 0 0 0 0-80zm192 0a40 40 0 1 0 0 80 40 40 0 0 0 0-80zM192 384v32h64v-32zm96 0v32h64v-32zm96 0v32h64v-32zM0 256a32 32 0 0 1 32-32h32v192H32a32 32 0 0 1-32-32zm576-32h32a32 32 0 0 1 32 32v128a32 32 0 0 1-32 32h-32z"
    />,
  ),
  medal: drawing(
    512,
    512,
    <path
      fill="currentColor"
      fillRule="evenodd"
      d={`${STEM_RIBBONS}M256 176a168 168 0 1 0 0 336 168 168 0 0 0 0-336zm0 70 30 62 68 10-49 48 12 67-61-32-61 32 12-67-49-48 68-10z`}
    />,
  ),
  virtual_consultation: drawing(
    24,
    24,
    <path
      fillRule="evenodd"
      d="M7 1h10a2 2 0 0 1 2 2v18a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2V3a2 2 0 0 1 2-2zm0 3v14h10V4zm4 15.5v1h2v-1zM10.500 7h3a1 1 0 0 1 1 1v1H16v6H8V9h1.500V8a1 1 0 0 1 1-1zm0 1v1h3V8zm1 2.500v1h-1v1h1v1h1v-1h1v-1h-1v-1z"
    />,
  ),
} as const;

/**
 * Called above its definition while the module loads, which works because function declarations
 * are hoisted; an arrow function in a const would throw there.
 */
function drawing(width: number, height: number, shape: ReactNode): ReactElement {
  // The shape scales with the span: a 24 by 24 drawing in a box of 48 by 48 pixels is drawn at
  // twice its size. Screen readers skip it, so a meaning has to be given in words elsewhere.
  return (
    <svg viewBox={`0 0 ${width} ${height}`} width="100%" height="100%" aria-hidden="true">
      {shape}
    </svg>
  );
}

type IconProps = HTMLAttributes<HTMLSpanElement> & {
  type: string;
  /**
   * Becomes the inherited fill, not the text colour: the arrows stay white, and the medal, filled
   * with currentColor, follows the colour of the text around it.
   */
  color?: string;
  marginTop?: CSSProperties["marginTop"];
  width?: CSSProperties["width"];
  height?: CSSProperties["height"];
};

export function Icon({
  type,
  color = "var(--blue)",
  marginTop = "0",
  width,
  height,
  style,
  ...attributes
}: IconProps): ReactElement {
  // The caller's style comes last and wins over the single props. The check for an own key keeps a
  // name such as "constructor" from finding something inherited; an unknown name gives an empty
  // span.
  return (
    <span {...attributes} style={{ display: "inline-block", fill: color, marginTop, width, height, ...style }}>
      {Object.hasOwn(INLINE_ICONS, type) && INLINE_ICONS[type as keyof typeof INLINE_ICONS]}
    </span>
  );
}
