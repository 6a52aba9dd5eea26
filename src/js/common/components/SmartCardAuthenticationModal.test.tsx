/*
 * Checks the role choice of the smart card dialog in a real browser: a session with three
 * permissions is rendered at step 3, and the role picked by keyboard must reach `onSelectRole`.
 */
import type { MapOf } from "immutable";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { SmartCardRole } from "../records/people/SmartCardSession";
import { INITIAL_USER_STATE, type SmartCardAuthentication } from "../reducers/user";
import { mapOf, persist } from "../utils/store/persistent";
import { SmartCardAuthenticationModal } from "./SmartCardAuthenticationModal";

/**
 * The identifier comes from the name, so "Northmoor" is listed as "Northmoor (NO)".
 */
const role = (businessFunction: string, orgName: string): SmartCardRole => ({
  businessFunction,
  orgName,
  orgIdentifier: orgName.slice(0, 2).toUpperCase(),
});

test("offers the needed role once for each organisation", async () => {
  // The ADMIN role doesn't match the needed one and must be filtered out, which leaves one
  // candidate in each organisation.
  const permissions = [role("ADMIN", "Northmoor"), role("REFERRING_CLINICIAN", "Northmoor")];
  const elsewhere = role("REFERRING_CLINICIAN", "Eastvale");
  const session = persist({
    status: 200,
    id: "s",
    user: { firstName: "Ines", permissions: [...permissions, elsewhere] },
  });
  const authentication: MapOf<SmartCardAuthentication> = mapOf({
    step: 3,
    retries: 0,
    token: "t",
    role: "REFERRING_CLINICIAN",
    session,
  });
  const onSelectRole = vi.fn();
  const unused = vi.fn();
  await render(
    <SmartCardAuthenticationModal
      authentication={authentication}
      user={INITIAL_USER_STATE}
      onSelectRole={onSelectRole}
      onCancel={unused}
      onRetry={unused}
      onSwitchService={unused}
    />,
  );
  await expect
    .element(page.getByText("Please select from one of the Referring clinician roles for this session."))
    .toBeVisible();

  await userEvent.click(page.getByRole("combobox", { name: "Role" }));
  await expect.element(page.getByText("Northmoor (NO)")).toBeVisible();
  // The list opens on the placeholder: the first arrow goes to Northmoor, the second to Eastvale.
  // Had ADMIN been listed, Enter would pick another role.
  await userEvent.keyboard("{ArrowDown}{ArrowDown}{Enter}");
  expect(onSelectRole.mock.calls).toEqual([[elsewhere]]);
});
