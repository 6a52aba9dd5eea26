/*
 * Passes on the geocoding address and key from the settings and names the types by which Google's
 * geocoding service labels parts of an address. The values have to match the service's spelling.
 * `as const` keeps them literal types, so a mistyped comparison fails to compile.
 */
import { GEOCODING_ADDRESS, MAPS_KEY } from "../../utils/server/settings";

/** Finds the place of an address. */
export const GOOGLE_MAP_REQUEST_URL = GEOCODING_ADDRESS;
export const GOOGLE_MAP_KEY = MAPS_KEY;

/** What the parts of a found address are called. */
export const GoogleComponentKeys = {
  PREMISE: "premise",
  POST_BOX: "post_box",
  FLOOR: "floor",
  ROOM: "room",
  SUBPREMISE: "subpremise",
  STREET_NUMBER: "street_number",
  STREET_ADDRESS: "street_address",
  ROUTE: "route",
  SUBLOCALITY: "sublocality",
  LOCALITY: "locality",
  POSTAL_TOWN: "postal_town",
  ADMINISTRATIVE_AREA_LEVEL_1: "administrative_area_level_1",
  ADMINISTRATIVE_AREA_LEVEL_2: "administrative_area_level_2",
  ADMINISTRATIVE_AREA_LEVEL_3: "administrative_area_level_3",
  ADMINISTRATIVE_AREA_LEVEL_4: "administrative_area_level_4",
  ADMINISTRATIVE_AREA_LEVEL_5: "administrative_area_level_5",
  COUNTRY: "country",
  POSTAL_CODE: "postal_code",
} as const;
