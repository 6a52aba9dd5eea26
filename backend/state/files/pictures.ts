import type { Upload } from "../../fields";
import type { StoredFile } from "./folders";

type Picture = Omit<Upload, "name">;

const drawing = (markup: string): Picture => ({ type: "image/svg+xml", bytes: Buffer.from(markup) });

/** Turned when it is shown: the picture itself stays as it came. The size is in pixels. */
export function turned(picture: Picture, quarterTurns: number, size = 1200): Picture {
  if (quarterTurns === 0) return picture;
  const source = `data:${picture.type};base64,${picture.bytes.toString("base64")}`;
  return drawing(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${size} ${size}" width="${size}" height="${size}">
    <image href="${source}" width="${size}" height="${size}" transform="rotate(${quarterTurns * 90} ${size / 2} ${size / 2})"/></svg>`);
}

const KINDS: [RegExp, string][] = [
  [/^video\//, "VIDEO"],
  [/pdf$/, "PDF"],
  [/dicom$/, "DICOM"],
  [/zip$/, "ZIP"],
];

export const thumbnailOf = ({ upload, quarterTurns }: StoredFile): Picture => turned(pictureOf(upload), quarterTurns);

/** Of any file: itself, or a sheet that names its kind, also for pictures that most browsers can't show. */
function pictureOf({ type, name, bytes }: Upload): Picture {
  if (/^image\/(?!hei[cf]|tiff)/.test(type)) return { type, bytes };
  const kind =
    KINDS.find(([pattern]) => pattern.test(type))?.[1] ?? (/\.(\w{1,5})$/.exec(name)?.[1] ?? "FILE").toUpperCase();
  return drawing(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200" width="200" height="200">
    <rect width="200" height="200" fill="#e8f1f6"/><path d="M55 30h65l30 30v110H55z" fill="#fff" stroke="#2b7294" stroke-width="4"/>
    <text x="102" y="120" font-family="sans-serif" font-size="26" text-anchor="middle" fill="#1d5570">${kind}</text></svg>`);
}
