/*
 * Opens a popover button in a browser and follows the focus as keys or the pointer work the panel.
 * One helper renders the page, opens the panel from the keyboard and hands back the spy, so that
 * each row of the table starts with the first choice focused. The last test renders its own page,
 * with a panel of forty rows.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { PopoverButton } from "./PopoverButton";

const button = (name: string) => page.getByRole("button", { name });
const panel = page.getByRole("dialog", { name: "Assign" });

async function open() {
  const onChoose = vi.fn();
  await render(
    <>
      <PopoverButton
        panel={(close) =>
          ["Ann", "Carol"].map((name) => (
            <button
              key={name}
              type="button"
              onClick={() => {
                close();
                onChoose(name);
              }}
            >
              {name}
            </button>
          ))
        }
      >
        Assign
      </PopoverButton>
      <button type="button">Complete</button>
    </>,
  );
  // Tab finds Assign as the first control of the page; Enter presses it, and the panel then
  // focuses its own first control.
  await userEvent.keyboard("{Tab}{Enter}");
  await expect.element(button("Ann")).toHaveFocus();
  await expect.element(button("Assign")).toHaveAttribute("aria-expanded", "true");
  return onChoose;
}

// From Ann, the first Tab reaches Carol. A second one leaves the last control: the panel closes,
// its button takes the focus, and the browser moves on to Complete.
test.each([
  { keys: "{Escape}", focused: "Assign", chosen: [] },
  { keys: "{Tab}{Enter}", focused: "Assign", chosen: [["Carol"]] },
  { keys: "{Tab}{Tab}", focused: "Complete", chosen: [] },
  { keys: "{Shift>}{Tab}{/Shift}", focused: "Assign", chosen: [] },
])("$keys closes what a button opened, and goes on from $focused", async ({ keys, focused, chosen }) => {
  const onChoose = await open();
  await userEvent.keyboard(keys);
  await expect.element(panel).not.toBeInTheDocument();
  await expect.element(button(focused)).toHaveFocus();
  await expect.element(button("Assign")).toHaveAttribute("aria-expanded", "false");
  expect(onChoose.mock.calls).toEqual(chosen);
});

test("a long panel can be reached from its beginning, wherever its button stands", async () => {
  const onChoose = vi.fn();
  // The full stop keeps "Colleague 1." from also matching "Colleague 10.", as names are matched by
  // their parts.
  const names = Array.from({ length: 40 }, (_, index) => `Colleague ${index + 1}.`);
  await render(
    <div style={{ height: "100vh", display: "grid", placeContent: "center" }}>
      <PopoverButton
        placement="bottomLeft"
        panel={() =>
          names.map((name) => (
            <div key={name}>
              <button type="button" onClick={() => onChoose(name)}>
                {name}
              </button>
            </div>
          ))
        }
      >
        Assign
      </PopoverButton>
    </div>,
  );
  await button("Assign").click();
  await button("Colleague 1.").click();
  expect(onChoose).toHaveBeenCalledWith("Colleague 1.");
});
