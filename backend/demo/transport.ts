/*
 * Provides two lists of transport options, each with a small picture of its vehicle. The pictures
 * are drawn as SVG while the module loads and kept inside the records as data URIs, so showing
 * them needs no further request. Three vehicle shapes are shared among the seven records, and the
 * sky's colour varies.
 */
import type { TransportOptionRecord } from "../../src/js/common/records/patients/TransportOption";

/**
 * The shapes share one 150 by 70 canvas and end at y = 52, just above the road at 54, where the
 * wheels are centred. The first path of each has no fill and takes white from the surrounding
 * group.
 */
const AMBULANCE = `<path d="M28 26h62v26H28z M90 34h18l14 18H90z"/><path d="M54 30h6v6h6v6h-6v6h-6v-6h-6v-6h6z" fill="#c62f2b"/>`;
const MINIBUS = `<path d="M26 24h90l8 16v12H26z"/><path d="M34 30h18v10H34z M58 30h18v10H58z M82 30h18v10H82z" fill="#8fb3c6"/>`;
const CAR = `<path d="M28 40h14l12-14h36l16 14h16v12H28z"/><path d="M58 30h12v10H50z M74 30h14l11 10H74z" fill="#8fb3c6"/>`;

/** A white vehicle on a road. */
function thumbnail(sky: string, vehicle: string): string {
  // SVG paints in document order: sky, road, vehicle, then wheels, which must come last to cover
  // the vehicle's lower edge.
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 150 70" width="150" height="70"><path fill="${sky}" d="M0 0h150v70H0z"/><path fill="#4a5560" d="M0 54h150v16H0z"/><g fill="#fff">${vehicle}</g><circle cx="46" cy="54" r="7" fill="#222"/><circle cx="104" cy="54" r="7" fill="#222"/></svg>`;
  // Base64 keeps the drawing's quotes and "#" signs out of the URI, where a bare "#" would begin a
  // fragment.
  return `data:image/svg+xml;base64,${Buffer.from(drawing).toString("base64")}`;
}

/**
 * Colours of a record are written without "#", unlike the sky passed to thumbnail. An option may
 * lack a phone number, as number 4 does, and one that is not enabled stays in the list.
 */
export const NORTHMOOR_TRANSPORT: TransportOptionRecord[] = [
  {
    id: 1,
    headline: "Now",
    name: "Emergency ambulance",
    description: "Life is in danger. Stay with the patient until the crew arrives.",
    phoneNumber: "01632960511",
    color: "9c2320",
    textColor: "ffffff",
    thumbnail: thumbnail("#e9b9b7", AMBULANCE),
    enabled: true,
  },
  {
    id: 2,
    headline: "2-4 hours",
    name: "Urgent ambulance",
    description: "The patient is expected on a ward today and cannot sit in a car.",
    phoneNumber: "01632960512",
    color: "7a4b00",
    textColor: "ffffff",
    thumbnail: thumbnail("#f0d9ad", AMBULANCE),
    enabled: true,
  },
  {
    id: 3,
    headline: "Tomorrow",
    name: "Patient transport to a clinic",
    description: "With room for a wheelchair and one companion. Book by 4 pm on the working day before.",
    phoneNumber: "01632960513",
    color: "1d5570",
    textColor: "ffffff",
    thumbnail: thumbnail("#b9d3e0", MINIBUS),
    enabled: true,
  },
  {
    id: 4,
    headline: "Own way",
    name: "Travel costs refunded",
    description: "For patients on a low income: they keep the ticket and ask at the hospital's cash office.",
    color: "e8f1f6",
    textColor: "24323b",
    thumbnail: thumbnail("#cfe3d3", CAR),
    enabled: true,
  },
  {
    id: 5,
    headline: "Weekdays",
    name: "Volunteer drivers",
    description: "Paused until new drivers are found.",
    phoneNumber: "01632960515",
    color: "2c7a4b",
    textColor: "ffffff",
    thumbnail: thumbnail("#cfe3d3", CAR),
    enabled: false,
  },
];

/**
 * The ids go on from the list above, so no two options share one.
 */
export const EASTVALE_TRANSPORT: TransportOptionRecord[] = [
  {
    id: 6,
    headline: "Any time",
    name: "Ambulance control room",
    description: "One number for all ambulances: the control room decides how soon one comes.",
    phoneNumber: "01632960521",
    color: "9c2320",
    textColor: "ffffff",
    thumbnail: thumbnail("#e9b9b7", AMBULANCE),
    enabled: true,
  },
  {
    id: 7,
    headline: "Weekdays",
    name: "Community minibus",
    description: "To clinics in Eastvale and Upper Vale, from 8 am to 6 pm.",
    phoneNumber: "01632960522",
    color: "2c6a44",
    textColor: "ffffff",
    thumbnail: thumbnail("#cfe3d3", MINIBUS),
    enabled: true,
  },
];
