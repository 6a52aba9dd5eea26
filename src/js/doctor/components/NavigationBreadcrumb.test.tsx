/*
 * Renders three places nested through child and checks which of them become buttons: Home does,
 * Patients has no action, and the last is the page being shown.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { NavigationBreadcrumb } from "./NavigationBreadcrumb";

test("only the places before the shown one, and only those with an action, can be returned to", async () => {
  const [goHome, reload] = [vi.fn(), vi.fn()];
  // Has an action too, so the single button found below shows that the last place is left as text.
  const shown = { path: "Ann Bell", onClick: reload };
  await render(
    <NavigationBreadcrumb naviItems={{ path: "Home", onClick: goHome, child: { path: "Patients", child: shown } }} />,
  );
  const places = page.getByRole("navigation", { name: "Breadcrumb" });
  await expect.element(places).toHaveTextContent("Home/Patients/Ann Bell");
  expect(places.getByRole("button").elements()).toHaveLength(1);
  expect(document.querySelector("[aria-current=page]")).toHaveProperty("textContent", "Ann Bell");
  await places.getByRole("button", { name: "Home" }).click();
  expect(goHome).toHaveBeenCalledOnce();
});
