/**
 * Finds demo streets for a typed address in a fixed table with town, postal code and coordinates.
 * findStreets sets the house number apart, drops words for the country, and keeps the rows in
 * which each remaining word begins a word of street, town or code. The order of the words does not
 * matter.
 */
export type Street = { street: string; city: string; postalCode: string; lat: number; lng: number };

const STREETS: [street: string, city: string, postalCode: string, lat: number, lng: number][] = [
  ["Abbey Close", "Northmoor", "NM4 3HN", 54.9753, -2.1131],
  ["Abbey Lane", "Northmoor", "NM4 3HG", 54.975, -2.112],
  ["Brook Street", "Northmoor", "NM7 2DD", 54.965, -2.092],
  ["College Terrace", "Northmoor", "NM1 4SD", 54.9712, -2.0987],
  ["Ferry Street", "Northmoor", "NM1 2LW", 54.9688, -2.1042],
  ["Hospital Road", "Northmoor", "NM1 1AA", 54.972, -2.101],
  ["Mill Lane", "Northmoor", "NM4 1AB", 54.9771, -2.1096],
  ["Orchard Road", "Northmoor", "NM4 2PQ", 54.9784, -2.1158],
  ["Station Road", "Northmoor", "NM1 5TT", 54.9699, -2.0951],
  ["Castle Hill", "Eastvale", "EV1 4GA", 54.857, -1.842],
  ["Castle Mount", "Eastvale", "EV1 4GH", 54.8577, -1.8406],
  ["Dale End", "Eastvale", "EV3 6PW", 54.846, -1.822],
  ["Station Approach", "Eastvale", "EV3 1HD", 54.8492, -1.8261],
  ["Cockle Row", "Saltmarsh", "SM2 5CR", 54.6612, -1.2034],
  ["Lighthouse Lane", "Saltmarsh", "SM2 8LL", 54.6688, -1.1907],
  ["Ropewalk", "Saltmarsh", "SM1 3RW", 54.6571, -1.2119],
  ["Samphire Close", "Saltmarsh", "SM3 6SC", 54.6493, -1.2251],
];

/**
 * No row holds these words, so left in they would make the search find nothing.
 */
const COUNTRY = ["england", "united", "kingdom", "uk"];

/** The streets that fit the words of an address, which may be the beginnings of longer ones, and its house number. */
export function findStreets(address: string): { number?: string; streets: Street[] } {
  const words = address.toLowerCase().split(/[\s,]+/);
  const number = words.find((word) => /^\d+[a-z]?$/.test(word));
  const telling = words.filter((word) => word && word !== number && !COUNTRY.includes(word));
  // The space on both sides ties a match to the start of a word: "mill nor" finds Mill Lane in
  // Northmoor, "ill" finds nothing.
  const fits = (street: string) => telling.every((word) => ` ${street.toLowerCase()}`.includes(` ${word}`));
  // every is true for an empty list, so without the check of the length "12 uk" would give the
  // whole table.
  const found = telling.length > 0 ? STREETS.filter((street) => fits(street.slice(0, 3).join(" "))) : [];
  return {
    number,
    streets: found.map(([street, city, postalCode, lat, lng]) => ({ street, city, postalCode, lat, lng })),
  };
}
