import type { GeocodedPlace } from "../../../../platform/geocoding";
import { GoogleComponentKeys } from "../../Map";

export const ADDRESS_LABELS = {
  streetNumber: "Street Number",
  street: "Street",
  city: "City",
  country: "Country",
  postalCode: "Postal Code",
} as const;

export type AddressField = keyof typeof ADDRESS_LABELS;

export const ADDRESS_FIELDS = Object.keys(ADDRESS_LABELS) as AddressField[];

type AddressFields = Record<AddressField, string>;

/** An address and, where it is known, its place on the map. */
export type AddressSearchResult = AddressFields & {
  address: string;
  lat: number | "";
  lng: number | "";
  placeId: string;
};

const NO_PLACE = { lat: "", lng: "", placeId: "" } as const;
const NO_FIELDS: AddressFields = { streetNumber: "", street: "", city: "", country: "", postalCode: "" };

/** What the search begins with. */
export const unplaced = (address: string): AddressSearchResult => ({ ...NO_FIELDS, ...NO_PLACE, address });

const FIELD_OF = new Map<string | undefined, AddressField>([
  [GoogleComponentKeys.STREET_NUMBER, "streetNumber"],
  [GoogleComponentKeys.STREET_ADDRESS, "street"],
  [GoogleComponentKeys.ROUTE, "street"],
  [GoogleComponentKeys.SUBLOCALITY, "city"],
  [GoogleComponentKeys.LOCALITY, "city"],
  [GoogleComponentKeys.POSTAL_TOWN, "city"],
  [GoogleComponentKeys.ADMINISTRATIVE_AREA_LEVEL_1, "country"],
  [GoogleComponentKeys.COUNTRY, "country"],
  [GoogleComponentKeys.POSTAL_CODE, "postalCode"],
]);

/** The position alone: the fields stay as they were typed. */
export const positionOf = ({ geometry, place_id }: GeocodedPlace) => ({ ...geometry.location, placeId: place_id });

export function addressOfPlace(place: GeocodedPlace): AddressSearchResult {
  const fields = { ...NO_FIELDS };
  for (const { long_name, types } of place.address_components) {
    const field = FIELD_OF.get(types[0]);
    if (field) fields[field] = [fields[field], long_name].filter(Boolean).join(",");
  }
  return { ...fields, ...positionOf(place), address: place.formatted_address };
}

/** Once a field has been changed by hand, the place is no longer known. */
export function withField(former: AddressSearchResult, field: AddressField, text: string): AddressSearchResult {
  return inOneLine({ ...former, ...NO_PLACE, [field]: text });
}

/** The address as it is stored: made of the fields. */
export function inOneLine(result: AddressSearchResult): AddressSearchResult {
  const { streetNumber, street, city, postalCode, country } = result;
  return { ...result, address: [streetNumber, street, city, postalCode, country].join(" ") };
}
