/*
 * Holds the small drawings shown while something is dragged, as SVG data addresses, and turns them
 * into image elements on demand. An item type leads to an address, and the address to one image
 * that later calls share.
 */
import { type ItemType, ItemTypes } from "../../utils/screen/ItemTypes";

/**
 * The drawing has to be encoded: a bare "#", as in the fill colour, would end the data address and
 * start a fragment.
 */
const drawing = (shape: string): string =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="28" height="28" viewBox="0 0 28 28" fill="#2b7294">${shape}</svg>`,
  )}`;

const CONSULTATION_ICON = drawing(
  '<path d="M5 4h18a2 2 0 0 1 2 2v16a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V6c0-1.100.9-2 2-2zm1 4v3h16V8zm0 6v2h16v-2zm0 5v2h10v-2z"/>',
);
const USER_ICON = drawing(
  '<path d="M14 3a6 6 0 1 1 0 12 6 6 0 0 1 0-12zm0 14c6 0 11 2.500 11 6v2H3v-2c0-3.500 5-6 11-6z"/>',
);
const DEPARTMENT_ICON = drawing('<path d="M6 3h16v22h-6v-5h-4v5H6zm3 3v3h3V6zm7 0v3h3V6zm-7 6v3h3v-3zm7 0v3h3v-3z"/>');

const PICTURES: Partial<Record<ItemType, string>> = {
  [ItemTypes.PRACTICE_REMOVE]: DEPARTMENT_ICON,
  [ItemTypes.PRACTICE_ADD]: DEPARTMENT_ICON,
  [ItemTypes.CCG_REMOVE]: DEPARTMENT_ICON,
  [ItemTypes.CCG_ADD]: DEPARTMENT_ICON,
  [ItemTypes.PATHWAY_REMOVE]: DEPARTMENT_ICON,
  [ItemTypes.PATHWAY_ADD]: DEPARTMENT_ICON,
  [ItemTypes.DEPARTMENT_REMOVE]: DEPARTMENT_ICON,
  [ItemTypes.DEPARTMENT_ADD]: DEPARTMENT_ICON,
  [ItemTypes.USER_REMOVE]: USER_ICON,
  [ItemTypes.USER_ADD]: USER_ICON,
};

const loaded = new Map<string, HTMLImageElement>();

/** What is carried under the pointer for a thing of this type; it loads when first asked for. */
export function dragPicture(type: ItemType): HTMLImageElement {
  // Types without an entry of their own get the consultation drawing.
  const address = PICTURES[type] ?? CONSULTATION_ICON;
  // Images are kept by address, not by type, so USER_ADD and USER_REMOVE get the same element.
  const picture = loaded.get(address) ?? new Image(28, 28);
  if (!loaded.has(address)) {
    picture.src = address;
    loaded.set(address, picture);
  }
  return picture;
}
