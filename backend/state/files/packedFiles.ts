import { inflateRawSync } from "node:zlib";

const END_OF_DIRECTORY = Buffer.from("PK\x05\x06");
const DEFLATED = 8;
const NAMED_IN_UTF8 = 0x800;

export type PackedFile = {
  name: string;
  /** Whatever the archive says of its size, this fails as soon as more than so many bytes come out. */
  unpack(limit: number): Buffer;
};

/** The files of a zip; fails for what is none. */
export function packedFiles(zip: Buffer): PackedFile[] {
  const end = zip.lastIndexOf(END_OF_DIRECTORY);
  if (end < 0) throw new Error("This is no archive.");
  const files: PackedFile[] = [];
  let entry = zip.readUInt32LE(end + 16);
  for (let left = zip.readUInt16LE(end + 10); left > 0; left--) {
    const encoding = zip.readUInt16LE(entry + 8) & NAMED_IN_UTF8 ? "utf8" : "latin1";
    const method = zip.readUInt16LE(entry + 10);
    const size = zip.readUInt32LE(entry + 20);
    const header = zip.readUInt32LE(entry + 42);
    const nameEnd = entry + 46 + zip.readUInt16LE(entry + 28);
    files.push({
      name: zip.toString(encoding, entry + 46, nameEnd),
      unpack(limit) {
        const start = header + 30 + zip.readUInt16LE(header + 26) + zip.readUInt16LE(header + 28);
        const packed = zip.subarray(start, start + size);
        if (method === DEFLATED) return inflateRawSync(packed, { maxOutputLength: limit });
        if (packed.length > limit) throw new RangeError("This file is too large.");
        return packed;
      },
    });
    entry = nameEnd + zip.readUInt16LE(entry + 30) + zip.readUInt16LE(entry + 32);
  }
  return files;
}
