/**
 * Makes the map's icons as SVG data addresses, so that none has to be fetched. The disc fits 26
 * pixels exactly: 13 + 12 + half the stroke of 2 is 26. Without a viewBox nothing scales, so
 * another size needs new numbers for disc and signs.
 */
export const ICON_SIZE = 26;

/** A white sign on a coloured disc. */
const icon = (colour: string, sign: string): string =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${ICON_SIZE}" height="${ICON_SIZE}"><circle cx="13" cy="13" r="12" fill="${colour}" stroke="#fff" stroke-width="2"/><path fill="#fff" d="${sign}"/></svg>`,
  )}`;

const PERSON = "M13 6a3.2 3.2 0 1 1 0 6.4A3.2 3.2 0 0 1 13 6zm-6 13c0-3.4 2.7-5.2 6-5.2s6 1.8 6 5.2z";
const LETTER_H = "M8 7h3v4.5h4V7h3v12h-3v-4.5h-4V19H8z";
const HOUSE = "M13 6l7 6.5h-2V19h-3.5v-4h-3v4H8v-6.5H6z";
const CROSS = "M11 7h4v4h4v4h-4v4h-4v-4H7v-4h4z";

export const SPEICALILST_ICON = icon("#2b7294", LETTER_H);
export const GP_ICON = icon("#2c7a4b", CROSS);
export const PATIENT_ICON = icon("#b52a7b", PERSON);
export const PRACTICE_ICON = icon("#9a6700", HOUSE);
