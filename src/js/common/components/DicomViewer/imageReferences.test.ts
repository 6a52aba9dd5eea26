/*
 * Checks the references made for a single frame, for many frames in one file and for an archive,
 * whose entry count wins over the frame count.
 */
import { expect, test } from "vitest";
import { imageReferences } from "./imageReferences";

const SRC = "/consultation/patientFile?fileId=7&folderId=2&version=1";

test("a file of one frame is asked for as it is", () => {
  expect(imageReferences(SRC, null, 1)).toEqual([`wadouri:${SRC}`]);
});

test("the frames of one file share its address, which the loader cuts off before the number", () => {
  const references = imageReferences(SRC, {}, 12);
  expect(references).toHaveLength(12);
  expect([references[0], references[11]]).toEqual([`wadouri:${SRC}&frame=1`, `wadouri:${SRC}&frame=12`]);
});

test("the files of an archive come in its order, whatever they are called", () => {
  // Left unescaped, & or # would cut a name short and + would come back as a space; the last name
  // looks like a frame number.
  const names = ["b & c.dcm", "a#1+2.dcm", "frame=3.dcm"];
  const metadata = { entries: "3", "entry.0": names[0], "entry.1": names[1], "entry.2": names[2] };
  // Five frames are passed, yet three entries give three references. slice(8) drops "wadouri:", so
  // that URL can parse the rest.
  const asked = imageReferences(SRC, metadata, 5).map(
    (reference) => new URL(reference.slice(8), "http://x").searchParams,
  );
  expect(asked.map((fields) => fields.get("entry"))).toEqual(names);
  expect(asked.map((fields) => fields.get("frame"))).toEqual([null, null, null]);
});
