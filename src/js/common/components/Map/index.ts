export { Directions } from "./Directions";
export type { CaseLocations } from "./generateMarkers";
export { GOOGLE_MAP_KEY, GOOGLE_MAP_REQUEST_URL, GoogleComponentKeys } from "./geocoding";
export { getDistance, padBounds } from "./geometry";
export { Locations } from "./Locations";
export { LocationsDialog } from "./LocationsDialog";
