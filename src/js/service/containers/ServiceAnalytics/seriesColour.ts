/** The same number for the same text on every device. */
export function hashCode(text: string): number {
  let hash = 0;
  for (let index = 0; index < text.length; index++) hash = (text.charCodeAt(index) + (hash << 5) - hash) | 0;
  return hash;
}

/** The number's low 24 bits as the digits of a colour. */
export function intToRGB(number: number): string {
  return (number & 0xffffff).toString(16).toUpperCase().padStart(6, "0");
}
