/** A place on the map. Latitude and longitude are in degrees. */
export type MapLocation = { lat?: number | string | null; lng?: number | string | null; address?: string | null };
