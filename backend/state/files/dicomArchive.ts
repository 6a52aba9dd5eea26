import dicomParser, { type DataSet } from "dicom-parser";
import type { ImageMetadata } from "../../../src/js/common/records/files/ImageEditing";
import type { Upload } from "../../fields";
import { grouped } from "../figures/counting";
import { Refusal } from "../Refusal";
import { type PackedFile, packedFiles } from "./packedFiles";

/** A small archive can hold a very large file. */
const MAX_ENTRY_BYTES = 200 * 2 ** 20;

/** Not what a Mac notes beside each file, under a name like its own. */
const NAMED_AS_SCAN = /(^|\/)(?!\._)[^/]*\.dcm$/i;

/** After 128 bytes for other uses. */
const DICOM = Buffer.from("DICM");

const STUDY = "x0020000d";
const SERIES = "x0020000e";
const SERIES_NUMBER = "x00200011";
const INSTANCE_NUMBER = "x00200013";
const ROWS = "x00280010";

/** In every alphabet it comes after all else. */
const LAST = "\uffff";

const { compare } = new Intl.Collator("en", { numeric: true });

/** What the client has to know of a zip of DICOM files in order to ask for each of them; nothing for other files. */
export function archiveMetadata({ type, bytes }: Upload): ImageMetadata | null {
  if (type !== "application/zip") return null;
  const scans = filesIn(bytes).filter(isDicom).map(withPlace).filter(isScan);
  if (scans.length === 0) return null;
  const entries = inOrder(scans).map(({ name }, index) => [`entry.${index}`, name]);
  return { dicomzip: "true", entries: String(scans.length), ...Object.fromEntries(entries) };
}

/** On a hospital's CD they have no ending, and lie among large programs. */
function isDicom(file: PackedFile): boolean {
  if (NAMED_AS_SCAN.test(file.name)) return true;
  try {
    return file.beginning().subarray(128, 132).equals(DICOM);
  } catch {
    return false;
  }
}

/** The CD's own list of its files, and its reports, have no picture. */
const isScan = ({ scan, hasPicture }: Placed): boolean => hasPicture || NAMED_AS_SCAN.test(scan.name);

/** As the scanner has numbered them, whatever an export has made of their names; else by name. */
function inOrder(scans: Placed[]): PackedFile[] {
  const sorted = scans.sort((one, other) => {
    const differences = one.place.map((part, index) => compare(part, other.place[index] ?? LAST));
    return differences.find(Boolean) ?? 0;
  });
  // Several studies may count from 1, and so may series that have no number.
  const studies = [...grouped(sorted, ({ study }) => study).values()];
  const series = studies.flatMap((study) => [...grouped(study, ({ series }) => series).values()]);
  return series.flat().map(({ scan }) => scan);
}

type Placed = ReturnType<typeof withPlace>;

function withPlace(scan: PackedFile) {
  const head = headOf(scan);
  const recorded = (tag: string): string => head?.string(tag) || LAST;
  return {
    scan,
    hasPicture: Boolean(head?.uint16(ROWS)),
    study: recorded(STUDY),
    series: recorded(SERIES),
    place: [recorded(SERIES_NUMBER), recorded(INSTANCE_NUMBER), scan.name],
  };
}

/** What stands before the picture; nothing of a damaged file, which the others don't suffer for. */
function headOf(scan: PackedFile): DataSet | undefined {
  try {
    return dicomParser.parseDicom(scan.unpack(MAX_ENTRY_BYTES), { untilTag: ROWS });
  } catch {
    return undefined;
  }
}

/** One of them, as if it had been uploaded by itself. */
export function archiveEntry({ bytes }: Upload, entry: string): Upload {
  const file = filesIn(bytes).find(({ name }) => name === entry);
  if (!file) throw new Refusal(404, "There is no such file in this archive.");
  return { name: entry, type: "application/dicom", bytes: contentOf(file) };
}

function filesIn(archive: Buffer): PackedFile[] {
  try {
    return packedFiles(archive);
  } catch {
    return [];
  }
}

function contentOf(file: PackedFile): Buffer {
  try {
    return file.unpack(MAX_ENTRY_BYTES);
  } catch {
    throw new Refusal(404, "This file of the archive can't be read.");
  }
}
