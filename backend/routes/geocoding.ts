/*
 * Answers geocoding requests from the demo's own streets, in the shape of the maps service's JSON.
 * findStreets splits an address into a house number and matching streets, and describeMatch turns
 * each street into a result. locate uses the same search but keeps only the first street.
 */
import type { FastifyInstance } from "fastify";
import { findStreets, type Street } from "../demo/streets";
import { texts } from "../fields";

/**
 * Caps the answer for short inputs that fit many streets.
 */
const MATCHES = 5;

/** Where an address is, if its street is known. */
export const locate = (address: string): Street | undefined => findStreets(address).streets[0];

/** In place of the maps service, which knows neither the demonstration's towns nor its key. */
export function geocodingRoutes(app: FastifyInstance): void {
  app.get("/maps/api/geocode/json", ({ query }) => {
    const { number, streets } = findStreets(texts(query, "address").address);
    const results = streets.slice(0, MATCHES).map((street) => describeMatch(street, number));
    return { status: results.length > 0 ? "OK" : "ZERO_RESULTS", results };
  });
}

function describeMatch({ street, city, postalCode, lat, lng }: Street, number?: string) {
  // Without a house number only the street remains, with no leading space.
  const house = [number, street].filter(Boolean).join(" ");
  const components = {
    street_number: number,
    route: street,
    postal_town: city,
    administrative_area_level_1: "England",
    country: "United Kingdom",
    postal_code: postalCode,
  };
  // Number 14 in Orchard Road, NM4 2PQ, gets the place id "14-Orchard-Road-NM4-2PQ". Components
  // without a value, such as a missing number, are dropped.
  return {
    place_id: `${house}, ${postalCode}`.replace(/\W+/g, "-"),
    formatted_address: `${house}, ${city} ${postalCode}, UK`,
    geometry: { location: { lat, lng } },
    address_components: Object.entries(components).flatMap(([type, name]) =>
      name ? { long_name: name, short_name: name, types: [type] } : [],
    ),
  };
}
