import dayjs from "dayjs";
import type { Patient } from "../../state/patients/patients";

/** A scan of one slice, or the same slice again and again. */
export type Scan = {
  patient: Pick<Patient, "nhsNumber" | "details">;
  taken: dayjs.Dayjs;
  /** Width and height of a frame in pixels. */
  size: number;
  /** One byte a pixel, line after line. */
  frames: Uint8Array[];
  /** Its place in the series, from 1. */
  instance?: number;
};

type Element = [tag: number, type: string, value: string | number | Uint8Array];

const ONE_FRAME = "1.2.840.10008.5.1.4.1.1.7";
const SEVERAL_FRAMES = "1.2.840.10008.5.1.4.1.1.7.2";
const EXPLICIT_LITTLE_ENDIAN = "1.2.840.10008.1.2.1";

const MILLIMETRES_PER_PIXEL = "1.4";

/** The file that a scanner would store. */
export function dicomFile({ patient, taken, size, frames, instance = 1 }: Scan): Buffer {
  const { firstName, surname, dateOfBirth, gender } = patient.details;
  const kind = frames.length > 1 ? SEVERAL_FRAMES : ONE_FRAME;
  const study = `2.25.${patient.nhsNumber}${taken.format("YYYYMMDDHHmmss")}`;
  const scan = `${study}.1.${instance}`;
  const date = taken.format("YYYYMMDD");
  const time = taken.format("HHmmss");

  const meta = encode([
    [0x00020001, "OB", Uint8Array.of(0, 1)],
    [0x00020002, "UI", kind],
    [0x00020003, "UI", scan],
    [0x00020010, "UI", EXPLICIT_LITTLE_ENDIAN],
    [0x00020012, "UI", "2.25.1"],
  ]);
  const content = encode([
    [0x00080005, "CS", "ISO_IR 192"],
    [0x00080016, "UI", kind],
    [0x00080018, "UI", scan],
    [0x00080020, "DA", date],
    [0x00080021, "DA", date],
    [0x00080030, "TM", time],
    [0x00080031, "TM", time],
    [0x00080060, "CS", "OT"],
    [0x00100010, "PN", `${surname}^${firstName}`],
    [0x00100020, "LO", patient.nhsNumber],
    [0x00100030, "DA", dayjs(dateOfBirth).format("YYYYMMDD")],
    [0x00100040, "CS", gender === "female" ? "F" : "M"],
    [0x0020000d, "UI", study],
    [0x0020000e, "UI", `${study}.1`],
    [0x00200011, "IS", "1"],
    [0x00200013, "IS", String(instance)],
    [0x00280002, "US", 1],
    [0x00280004, "CS", "MONOCHROME2"],
    [0x00280008, "IS", String(frames.length)],
    [0x00280010, "US", size],
    [0x00280011, "US", size],
    [0x00280030, "DS", `${MILLIMETRES_PER_PIXEL}\\${MILLIMETRES_PER_PIXEL}`],
    [0x00280100, "US", 8],
    [0x00280101, "US", 8],
    [0x00280102, "US", 7],
    [0x00280103, "US", 0],
    [0x00281050, "DS", "128"],
    [0x00281051, "DS", "256"],
    [0x7fe00010, "OB", Buffer.concat(frames)],
  ]);
  return Buffer.concat([
    Buffer.alloc(128),
    Buffer.from("DICM"),
    encode([[0x00020000, "UL", meta.length]]),
    meta,
    content,
  ]);
}

const encode = (elements: Element[]): Buffer => Buffer.concat(elements.flatMap(encodeElement));

function encodeElement([tag, type, value]: Element): Uint8Array[] {
  const bytes = bytesOf(type, value);
  const hasLongLength = type === "OB";
  const head = Buffer.alloc(hasLongLength ? 12 : 8);
  head.writeUInt16LE(tag >>> 16, 0);
  head.writeUInt16LE(tag & 0xffff, 2);
  head.write(type, 4);
  if (hasLongLength) head.writeUInt32LE(bytes.length, 8);
  else head.writeUInt16LE(bytes.length, 6);
  return [head, bytes];
}

/** Every value has an even length. */
function bytesOf(type: string, value: string | number | Uint8Array): Uint8Array {
  if (typeof value === "number") {
    const number = Buffer.alloc(type === "UL" ? 4 : 2);
    number.writeUIntLE(value, 0, number.length);
    return number;
  }
  const bytes = Buffer.from(value);
  const padding = type === "UI" || type === "OB" ? "\0" : " ";
  return bytes.length % 2 ? Buffer.concat([bytes, Buffer.from(padding)]) : bytes;
}
