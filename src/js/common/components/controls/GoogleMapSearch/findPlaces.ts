import { geocode } from "../../../../platform/geocoding";
import { GOOGLE_MAP_KEY, GOOGLE_MAP_REQUEST_URL } from "../../Map";

/** Nobody is asked about an empty address, nor where no maps service is set up. */
export async function findPlaces(address: string): ReturnType<typeof geocode> {
  if (!address || !GOOGLE_MAP_REQUEST_URL) return { status: "ZERO_RESULTS" };
  return geocode(GOOGLE_MAP_REQUEST_URL, GOOGLE_MAP_KEY, address);
}
