// biome-ignore-all lint/suspicious/noTemplateCurlyInString: what is searched are sources
import { expect, test } from "vitest";
import { iconsInUse, refuseUnknownIcons } from "./iconsInUse.ts";

const ICONS = ["check", "chevron-left", "chevron-right", "chevron_left", "file-o", "pencil", "user"];

// In the third case `fa-${name}` yields just the beginning `fa-`, which no icon here has: `user`
// is found by its quotes. In the last, words without quotes or `fa-` don't count.
test.each([
  ['<Glyph name="fa-pencil" />', ["pencil"]],
  ["<i className={`fa fa-check ${classes.done}`} />", ["check"]],
  ['icon("user"); <i className={`fa fa-${name}`} />', ["user"]],
  ['<i className={`fa fa-chevron-${isOpen ? "up" : "down"}`} />', ["chevron-left", "chevron-right"]],
  ["<MaterialIcon name={`chevron_${side}`} />", ["chevron_left"]],
  ["const user = path`/case/${pencil}`; // check", []],
])("%s", (source, expected) => {
  expect(iconsInUse(ICONS, source)).toEqual(expected);
});

const CSS = ".fa-file-o:before { } .fa-spin { }";

// `fa-file` is refused although `.fa-file-o` begins with it: a class must match whole. A template
// may leave the end open, not the middle.
test.each([
  ['"fa fa-file-o fa-spin"', null],
  ["`fa fa-file-${kind}`", null],
  ['"fa fa-file"', "fa-file"],
  ["`fa fa-${kind}-o`", "fa-${kind}-o"],
])("%s is refused for %s", (source, refused) => {
  // Wrapped, because `expect` has to make the call itself to catch the error.
  const check = () => refuseUnknownIcons(CSS, source);
  if (refused) expect(check).toThrow(refused);
  else expect(check).not.toThrow();
});
