import hills from "../../../images/pagebg2.jpg";

const PICTURES = [hills];
const KEY = "imageIndex";

/** Every showing of a page takes the next picture. */
export function nextBackgroundPicture(): string {
  const index = Math.min(Number(localStorage.getItem(KEY)) || 0, PICTURES.length - 1);
  localStorage.setItem(KEY, String((index + 1) % PICTURES.length));
  return PICTURES[index] ?? hills;
}
