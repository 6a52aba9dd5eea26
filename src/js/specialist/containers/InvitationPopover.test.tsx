import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, startWith } from "../../common/actions/fixture";
import { InvitationActions } from "../../common/actions/InvitationActions";
import { Dialogs } from "../../common/components/dialogs/Dialogs";
import { connectStore, type StoreProps } from "../../common/immutable-store";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { CommonState } from "../../common/reducers/CommonState";
import { SOUND_RINGING } from "../../common/utils/screen/sounds";
import { InvitationPopover } from "./InvitationPopover";

const { InvitationReceived } = InvitationActions.Actions;

const ACCEPT = "post /consultation/acceptInvitation";
const READ = "get /consultation/case/70";
const CALL: CaseRecord = { id: 70, type: "VIDEO", status: "CREATED", doctor: { id: 7, name: "Dr Amelia Hart" } };

const ring = vi.spyOn(SOUND_RINGING, "play").mockReturnValue();

const question = page.getByText("Dr Amelia Hart is inviting you to a video call.");
const button = (name: string) => page.getByRole("button", { name });

beforeEach(() => void ring.mockClear());
afterEach(() => vi.unstubAllGlobals());

function Screen(props: StoreProps<CommonState>) {
  return (
    <>
      <InvitationPopover invitation={props.store.get("ui").get("invitation")} dispatch={props.dispatch}>
        <button type="button">Live Call</button>
      </InvitationPopover>
      <p style={{ marginTop: 300 }}>Elsewhere</p>
      <Dialogs {...props} />
    </>
  );
}

async function invite(answers: Record<string, unknown>, hasWebcam = true) {
  const load = (done: () => void): void => done();
  const webrtcDetector = { isWebrtcSupported: true, hasMicrophone: true, hasWebcam, load };
  vi.stubGlobal("PLATFORM", { webrtcDetector });
  const store = startWith(answers);
  const Root = connectStore(Screen, store);
  await render(<Root />);
  await store.dispatch(InvitationReceived({ call: CALL }));
  await expect.element(question).toBeVisible();
  expect(ring).toHaveBeenCalledOnce();
  return store;
}

test("an invitation is accepted once, and gives way to the call", async () => {
  const { requests } = await invite({ [ACCEPT]: { success: true } });
  await button("Accept").dblClick();
  await expect.element(question).not.toBeVisible();
  expect(requests).toEqual([[ACCEPT, { id: 70 }]]);
});

test.each([
  ["another specialist was faster", { [ACCEPT]: failure(409) }, true, "already been accepted by another specialist"],
  [
    "the acceptance was lost on its way",
    { [ACCEPT]: failure(), [READ]: { call: CALL } },
    true,
    "they can invite you again",
  ],
  ["there is no camera", {}, false, "does not support video conferencing"],
])("when %s, the user learns why there is no call", async (_case, answers, hasWebcam, reason) => {
  await invite(answers, hasWebcam);
  await button("Accept").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent(reason);
  await expect.element(question).not.toBeVisible();
});

test("a click elsewhere refuses, once there was time to see who invites", async () => {
  const before = performance.now();
  const { getState, requests } = await invite({});
  const invitation = () => getState().getIn(["ui", "invitation"]);
  function clickElsewhere(timeStamp: number): void {
    const click = new MouseEvent("click", { bubbles: true, detail: 1 });
    Object.defineProperty(click, "timeStamp", { value: timeStamp });
    page.getByText("Elsewhere").element().dispatchEvent(click);
  }
  clickElsewhere(before + 500);
  expect(invitation()).not.toBeNull();

  clickElsewhere(performance.now() + 1000);
  await expect.element(question).not.toBeVisible();
  expect(invitation()).toBeNull();
  expect(requests).toEqual([]);
});
