/*
 * Gathers the date, time and patient details of one image as text ready to show. Date and time
 * come from the toolkit's parsed metadata, the rest from the cached data set, decoded by the
 * character set that the file names. Whatever is absent becomes a dash, so callers always get six
 * strings.
 */
import { Enums, metaData } from "@cornerstonejs/core";
import { wadouri } from "@cornerstonejs/dicom-image-loader";
import { recordedText } from "./recordedText";

/** What a file records of its making. */
export type CaptureDetails = Record<"date" | "time" | "patient" | "id" | "dateOfBirth" | "gender", string>;

/**
 * Only the hours of a time are certain, as a file may leave out the rest.
 */
type Series = {
  seriesDate?: { year: number; month: number; day: number };
  seriesTime?: { hours: number; minutes?: number; seconds?: number };
};

const MISSING = " - ";

const CHARACTER_SET = "x00080005";

/** As it stands in the file: this is what somebody compares with the patient on the screen. */
export function captureDetails(imageId: string): CaptureDetails {
  const { seriesDate, seriesTime }: Series = metaData.get(Enums.MetadataModules.GENERAL_SERIES, imageId) ?? {};
  // Undefined unless the file is in the cache; the optional calls below then lead to dashes.
  const dataSet = wadouri.dataSetCacheManager.get(wadouri.parseImageId(imageId).url);
  const characterSet = dataSet?.string(CHARACTER_SET, 0);
  // With `||`, a text that is recorded but empty becomes a dash as well.
  const textOf = (tag: string): string => recordedText(dataSet?.text(tag) ?? "", characterSet) || MISSING;
  return {
    date: seriesDate ? joined("/", seriesDate.day, seriesDate.month, seriesDate.year) : MISSING,
    time: seriesTime ? joined(":", seriesTime.hours, seriesTime.minutes, seriesTime.seconds) : MISSING,
    patient: textOf("x00100010"),
    id: textOf("x00100020"),
    dateOfBirth: textOf("x00100030"),
    gender: textOf("x00100040"),
  };
}

/**
 * Pads each part to two digits: 5, 3 and 2020 give "05/03/2020". Missing parts count as 0, so 9
 * hours and 30 minutes give "09:30:00".
 */
const joined = (separator: string, ...[first, second = 0, third = 0]: (number | undefined)[]): string =>
  [first, second, third].map((part) => String(part).padStart(2, "0")).join(separator);
