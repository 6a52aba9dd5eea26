/*
 * Renders the breadcrumb in a real browser page and checks what can be clicked in the trail and
 * when the window scrolls back to its top.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { NavigationBreadcrumb } from "./NavigationBreadcrumb";

test("only the places before the shown one, and only those with an action, can be returned to", async () => {
  const [goHome, reload] = [vi.fn(), vi.fn()];
  // The last place has an action and still becomes no button, because it has no child; "Patients"
  // has a child but no action, which leaves "Home" as the one button.
  const shown = { path: "Ann Bell", onClick: reload };
  await render(
    <NavigationBreadcrumb naviItems={{ path: "Home", onClick: goHome, child: { path: "Patients", child: shown } }} />,
  );
  const places = page.getByRole("navigation", { name: "Breadcrumb" });
  await expect.element(places).toHaveTextContent("HomePatientsAnn Bell");
  expect(places.getByRole("button").elements()).toHaveLength(1);
  expect(document.querySelector("[aria-current=page]")).toHaveProperty("textContent", "Ann Bell");
  await places.getByRole("button", { name: "Home" }).click();
  expect(goHome).toHaveBeenCalledOnce();
});

test("a place begins at its top, and is left where it was scrolled to while it is shown", async () => {
  const view = (path: string) => (
    <div style={{ height: 3000 }}>
      <NavigationBreadcrumb naviItems={{ path }} />
    </div>
  );
  const { rerender } = await render(view("Patients"));
  window.scrollTo(0, 500);
  // The item is a new object with the same path, so the scroll effect doesn't run again.
  await rerender(view("Patients"));
  expect(window.scrollY).toBe(500);
  await rerender(view("Ann Bell"));
  expect(window.scrollY).toBe(0);
});
