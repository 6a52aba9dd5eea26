/*
 * Checks in a real browser that controls can still be told apart when the system forces its own
 * colours. The media features are emulated before each test and lifted after it, so none leak into
 * the next. The first group compares pictures of a control before and after it is chosen; the last
 * test compares computed colours.
 */
import type {} from "@vitest/browser-playwright";
import { Button, Checkbox, Radio, Switch } from "antd";
import type { ReactElement } from "react";
import { afterEach, beforeEach, expect, test } from "vitest";
import { cdp, page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { StarRating } from "../components/controls/StarRating";
import { Tabs } from "../components/frame/Tabs";

const TABS = [
  { key: "week", label: "Week", children: null },
  { key: "day", label: "Day", children: null },
];

const emulate = (features: { name: string; value: string }[]) => cdp().send("Emulation.setEmulatedMedia", { features });

beforeEach(async () => {
  await emulate([
    { name: "forced-colors", value: "active" },
    { name: "prefers-color-scheme", value: "dark" },
    { name: "prefers-reduced-motion", value: "reduce" },
  ]);
});
// An empty list of features ends the emulation.
afterEach(async () => void (await emulate([])));

test.each<[string, (chosen: boolean) => ReactElement]>([
  ["a radio button", (chosen) => <Radio checked={chosen} />],
  ["a switch", (chosen) => <Switch checked={chosen} />],
  ["a box for several, of which some are ticked,", (chosen) => <Checkbox indeterminate={chosen} />],
  ["a button", (chosen) => <Button aria-pressed={chosen}>Day</Button>],
  ["a tab", (chosen) => <Tabs type="cards" items={TABS} shown={chosen ? "day" : "week"} onChange={() => {}} />],
])("in the system's own colours %s shows whether it is chosen", async (_what, draw) => {
  // With `save: false` the picture comes back as an encoded string and no file is written, so two
  // looks can be compared with `===`.
  const look = () => page.getByTestId("shown").screenshot({ save: false });
  const show = (chosen: boolean) => <div data-testid="shown">{draw(chosen)}</div>;
  const { rerender } = await render(show(false));
  const before = await look();
  await rerender(show(true));
  // Compared to a boolean first, so that a failure prints the short message and not two whole
  // encoded pictures.
  expect((await look()) === before, "looks the same").toBe(false);
});

test("in the system's own colours the stars of what nobody has rated are empty", async () => {
  await render(<StarRating name="stars" />);
  // The fill is read from the first child inside the radio's element; a star counts as empty when
  // it has the colour of the page behind it.
  const star = page.getByRole("radio").first().element().firstElementChild as Element;
  expect(getComputedStyle(star).fill).toBe(getComputedStyle(document.body).backgroundColor);
});
