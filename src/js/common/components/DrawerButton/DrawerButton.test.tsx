/*
 * Draws the drawer from a fixture store and checks by label, and in order, which buttons each kind
 * of user gets. The second test arranges transport: it takes the prompt's callback out of the
 * store's state and calls it itself, in place of a search.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { User } from "../../records/people/UserRecord";
import { storeAfter } from "../../reducers/fixture";
import { DrawerButton } from ".";

const PHOTO = "Upload a file about a patient";
const INVITE = "Invite patient to send images, videos or answer questionnaire";
const VIDEO = "Invite participant to a virtual consultation";
const CONTACT = "Contact a practice directly";

type Props = Partial<Parameters<typeof DrawerButton>[0]>;

/**
 * Signs the user in through the store before drawing. The state is handed over once, so later
 * actions show in getState but not in the drawn buttons.
 */
async function show(user: Partial<User>, props: Props = {}) {
  const { dispatch, getState } = storeAfter();
  dispatch({ type: "UserFetched", args: { user: { id: 7, username: "amelia", ...user }, currentPracticeId: 3 } });
  await render(<DrawerButton store={getState()} dispatch={dispatch} dictationDisabled autoShow {...props} />);
  return { dispatch, getState };
}

/**
 * Neither enabledVirtualConsultation nor enabledPatientUpload is set, so both invitations go once
 * fromDoctorPage makes the practice count.
 */
const practice = { id: 3, name: "Abbey Lane Surgery" };
const referrer = { isDoctor: true, practices: [practice] };

test.each<[who: string, user: Partial<User>, props: Props, offered: string[]]>([
  ["a specialist", { isSpecialist: true }, {}, [CONTACT, VIDEO, INVITE, PHOTO]],
  ["a referrer whose practice invites nobody", referrer, { fromDoctorPage: true }, [PHOTO]],
  ["the same referrer elsewhere", referrer, {}, [VIDEO, INVITE, PHOTO]],
  ["an assistant", { practices: [{ ...practice, isDoctorAssistant: true }] }, {}, []],
])("%s is offered what they may do", async (_who, user, props, offered) => {
  await show(user, props);
  const buttons = page.getByRole("button");
  // Whether the browser can do video is known a little later.
  await expect.poll(() => buttons.elements().map((button) => button.getAttribute("aria-label"))).toEqual(offered);
});

test("transport is arranged for the patient who is found, and for nobody when the search is given up", async () => {
  const onTransportTabChanged = vi.fn();
  const { getState } = await show(referrer, { autoShow: false, hasTransportOptions: true, onTransportTabChanged });
  const transport = page.getByRole("button", { name: "Arrange transport" });
  // The closed drawer must not offer its buttons by role, even though hasTransportOptions is set.
  expect(transport.elements()).toEqual([]);
  await page.getByRole("button", { name: "Click to see more options" }).click();
  await transport.click();

  const callback = getState().get("ui").getIn(["showNhsNumberPrompt", "callback"]);
  // null stands for a search given up, after which the drawer must still be open.
  callback?.(null);
  await expect.element(transport).toBeVisible();
  const patient = { nhsNumber: "9434765919" };
  callback?.(patient);
  // A single call with the patient: the null before it was not passed on.
  await expect.poll(() => onTransportTabChanged.mock.calls).toEqual([[patient]]);
  await expect.element(transport).not.toBeInTheDocument();
});
