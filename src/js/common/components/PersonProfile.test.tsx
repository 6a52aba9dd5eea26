import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { persist } from "../utils/persistent";
import { type Person, PersonProfile } from "./PersonProfile";

test("a profile keeps the formatting of its editor, and nothing that runs or reaches outside", async () => {
  const profile = `<h2>Research</h2><p style="color: red" onclick="x()">Skin <b>and</b> <a href="https://skin.test" target="_top">hair</a></p>
<script>x()</script><img src="https://tracker.test/seen.png" onerror="x()"><a href="javascript:x()">More</a>`;
  await render(<PersonProfile show person={persist<Person>({ name: "<i>Ann</i>", profile })} onHide={() => {}} />);
  const dialog = page.getByRole("dialog");
  await expect.element(dialog.getByRole("heading", { name: "<i>Ann</i>", exact: true })).toBeVisible();
  const text = dialog.getByRole("heading", { name: "Research" }).element().parentElement;
  expect(text?.innerHTML.replace(/\s+/g, " ")).toBe(
    `<h2>Research</h2><p>Skin <b>and</b> <a href="https://skin.test">hair</a></p> <a>More</a>`,
  );
});
