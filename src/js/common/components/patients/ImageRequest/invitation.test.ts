import { expect, test } from "vitest";
import { DEFAULT_MESSAGE, holdsWebLink } from "./invitation";

test.each([
  ["See https://elm.example.com/rash before.", true],
  ["See HTTPS://forms.example-surgery.co.uk", true],
  ["Open www.nhs.uk", true],
  ["Ask at elmsurgery.nhs.uk or www. nothing", false],
  ["Photos:https and ftp.", false],
  [DEFAULT_MESSAGE, false],
])("%j holds a web link: %s", (message, held) => {
  expect(holdsWebLink(message)).toBe(held);
});
