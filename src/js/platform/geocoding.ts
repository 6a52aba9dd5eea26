/** A place as the maps service describes it. */
export type GeocodedPlace = {
  place_id: string;
  formatted_address: string;
  geometry: { location: { lat: number; lng: number } };
  address_components: { long_name: string; types: string[] }[];
};

/** "OK" when there are places; the best one comes first. */
type GeocodingAnswer = { status: string; results?: GeocodedPlace[] };

/** Where in the United Kingdom an address is. The session is none of the maps service's business. */
export async function geocode(service: string, key: string, address: string): Promise<GeocodingAnswer> {
  const query = new URLSearchParams({ address, key, components: "country:UK", language: "en" });
  const answer = await fetch(`${service}?${query}`, { credentials: "omit" });
  // The address holds the key, which must not get into an error's text.
  if (!answer.ok) throw new Error(`The maps service answered ${answer.status}`);
  return answer.json();
}
