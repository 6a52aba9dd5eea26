/** Where the pointer is along an element, from its top or from its left end. */
export function pixelsAlong(
  element: Element,
  { clientX, clientY }: { clientX: number; clientY: number },
  vertical: boolean,
): { at: number; length: number } {
  const { left, top, width, height } = element.getBoundingClientRect();
  return vertical ? { at: clientY - top, length: height } : { at: clientX - left, length: width };
}
