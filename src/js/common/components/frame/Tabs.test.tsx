import { type ReactElement, useState } from "react";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Tabs } from "./Tabs";

const NAMES = ["Cases", "Users"];

function Page({ keeps }: { keeps: boolean }): ReactElement {
  const [shown, setShown] = useState("Cases");
  const items = NAMES.map((name) => ({
    key: name,
    label: name,
    keeps,
    children: <input aria-label={`${name}, ${shown}`} />,
  }));
  return <Tabs items={items} shown={shown} onChange={setShown} />;
}

test.each([
  ["stays as it was left", true, "12"],
  ["opens anew", false, ""],
])("a tab %s", async (_what, keeps, text) => {
  await render(<Page keeps={keeps} />);
  await page.getByRole("textbox").fill("12");
  await page.getByRole("tab", { name: "Users" }).click();
  await expect.element(page.getByRole("textbox")).toHaveAccessibleName("Users, Users");
  await page.getByRole("tab", { name: "Cases" }).click();
  await expect.element(page.getByRole("textbox")).toHaveAccessibleName("Cases, Cases");
  await expect.element(page.getByRole("textbox")).toHaveValue(text);
});
