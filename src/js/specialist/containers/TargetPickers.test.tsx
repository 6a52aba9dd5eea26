/*
 * Drives the three dialogs that pick a case's destination in a real browser, against the real
 * reducers. Plain actions dispatched by the dialogs change the store, while recorded ones arrive
 * as arrays and are collected in handedOn. A test puts the store into a state with tell, works the
 * fields as a user would, and then compares handedOn with the actions it expects.
 */
import { beforeEach, expect, test } from "vitest";
import { type Locator, page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { recordActions } from "../../common/actions/fixture";
import { Dialogs } from "../../common/components/dialogs/Dialogs";
import { connectStore, createImmutableStore, type StoreProps } from "../../common/immutable-store";
import type { CaseRecord, ReportOutcome } from "../../common/records/cases/CaseRecord";
import type { ReassignmentRule, ServiceTarget } from "../../common/records/services/ServiceTarget";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { persist } from "../../common/utils/store/persistent";
import { LiveCallActions } from "../actions/LiveCallActions";
import * as reducers from "../reducers/reducers";
import type { SpecialistState } from "../store";

const { MessageListActions } = await import("../../doctor/actions/MessageListActions");
// Recording has to be set up before TargetPickers is imported below. A module that takes actions
// out of Actions while it loads, as Overlays does with CloseRequest, would otherwise hold on to
// the real ones.
recordActions(LiveCallActions.Actions, "ReassignCase", "CancelReassigningCase", "ConfirmReassignOutcome");
recordActions(LiveCallActions.Actions, "AddAddendum", "CancelAddaddendumCase");
recordActions(MessageListActions.Actions, "HideReport");
const { TargetPickers } = await import("./TargetPickers");

/**
 * The plain case has no draft summary and no urgent mark; tests that need either spread it in.
 */
const CASE: CaseRecord = {
  id: 5,
  type: "TEXT",
  status: "ASSIGNED",
  department: "Dermatology",
  pathway: "Skin lesions",
  patient: { patientRecord: { id: 1, patient: { id: 1 }, fullName: "Ann Bell", firstName: "Ann", surname: "Bell" } },
};

/**
 * The two pathways need different depths of choice: Murmurs is complete by itself, while Chest
 * pain also needs one of its triage hubs, of which only West is urgent.
 */
const CARDIOLOGY: ServiceTarget = {
  id: 31,
  name: "Cardiology",
  hospitalName: "Northfield",
  pathways: [
    { id: 1, name: "Murmurs" },
    {
      id: 2,
      name: "Chest pain",
      triageHubs: [
        { id: 21, name: "East" },
        { id: 22, name: "West", urgent: true },
      ],
    },
  ],
  specialists: [{ id: 8, name: "Dr Brandt" }],
};
/**
 * With no pathways and no specialists, choosing this service is a complete answer for the inbox,
 * and both the pathway and the hub id are then 0.
 */
const PODIATRY: ServiceTarget = { id: 32, name: "Podiatry", hospitalName: "Southmead", specialists: [] };
/**
 * Shares its hospital with Cardiology, so that the grouping by hospital has a group of two.
 */
const DIABETES: ServiceTarget = { ...PODIATRY, id: 33, name: "Diabetes", hospitalName: "Northfield" };
/**
 * The list of intermediate services is what sets this one apart from the others, and the addendum
 * test relies on that difference.
 */
const TRIAGE: ServiceTarget = { ...PODIATRY, id: 34, name: "Triage", intermediateServices: [{ id: 31 }] };

/**
 * Both variables are replaced before each test. Screen and the helpers read them when they are
 * called, so they work on the current ones.
 */
let store = createImmutableStore<SpecialistState>(reducers);
let handedOn: unknown[] = [];

function Screen({ store: state }: StoreProps<SpecialistState>) {
  // Arrays are recorded actions and stop here; whatever else the dialogs dispatch reaches the real
  // store, so that they react as they do on the page.
  const dispatch = ((action: never) =>
    Array.isArray(action) ? handedOn.push(action) : store.dispatch(action)) as Dispatch;
  return (
    <>
      <TargetPickers store={state} dispatch={dispatch} />
      <Dialogs store={state} dispatch={dispatch} />
    </>
  );
}

beforeEach(async () => {
  // The new store must exist before connectStore binds Screen to it; otherwise the screen would
  // follow the store of the previous test.
  store = createImmutableStore<SpecialistState>(reducers);
  handedOn = [];
  const Root = connectStore(Screen, store);
  await render(<Root />);
});

/**
 * Sends a finished action straight to the store, past the action creators and past Screen's
 * dispatch, so nothing told this way shows up in handedOn.
 */
const tell = (type: keyof typeof LiveCallActions.Keys, args?: unknown) =>
  store.dispatch({ type, args, set: "SpecialistLiveCall" });

/**
 * The match is exact because short names such as "No" would otherwise also match longer labels
 * that contain them.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const select = (name: string) => page.getByRole("combobox", { name });

/**
 * Includes the placeholder, which comes first in the list.
 */
const optionsOf = (field: Locator) => [...field.element().querySelectorAll("option")].map(({ text }) => text);

const SERVICE = "Select a service to redirect this case";

/**
 * The rules go in before the case, so the dialog has its services when it opens. With skipTip on,
 * Redirect hands the case on at once; without it a question comes first. Waiting for the heading
 * also covers the time the dialog's code takes to load.
 */
async function redirect(rules: ReassignmentRule[], skipTip = true) {
  tell("FetchedReassignmentRules", { rules });
  tell("ReassigningCase", { call: persist(CASE), skipTip });
  await expect.element(page.getByText("Redirecting case 5").last()).toBeVisible();
}

const INTO_INBOX = { specialistId: null, specialist: null };
const TO_BRANDT = { specialistId: 8, specialist: { id: 8, name: "Dr Brandt" } };

// Each row names how the service takes cases, the service, the fields to fill after it and what
// must be handed on. "Inbox" and "Specialist" fix the recipient in advance, while "All" adds the
// "Send to" field. The last row picks the pathway after the specialist, so the order of answers is
// shown not to matter there.
test.each<
  [target: ReassignmentRule["target"], ServiceTarget, steps: [field: string, option: string][], expected: object]
>([
  ["Inbox", PODIATRY, [], { pathwayId: 0, triageHubId: 0, ...INTO_INBOX }],
  ["Inbox", CARDIOLOGY, [["Pathway", "Murmurs"]], { pathwayId: 1, triageHubId: 0, ...INTO_INBOX }],
  [
    "Specialist",
    CARDIOLOGY,
    [
      ["Pathway", "Chest pain"],
      ["Triage hub", "East"],
      ["Select a specialist", "Dr Brandt"],
    ],
    { pathwayId: 2, triageHubId: 21, ...TO_BRANDT },
  ],
  ["All", PODIATRY, [["Send to", "Shared inbox"]], INTO_INBOX],
  [
    "All",
    CARDIOLOGY,
    [
      ["Send to", "Selected specialist"],
      ["Select a specialist", "Dr Brandt"],
      ["Pathway", "Murmurs"],
    ],
    TO_BRANDT,
  ],
])(
  "a case is redirected to a service that takes it by %s only when all is chosen",
  async (target, service, steps, expected) => {
    await redirect([{ target, targetDepartment: service }]);
    // The service itself is the first step. For the Chest pain row this makes four choices, with
    // Redirect checked as disabled before each of them; only after the fourth is it clicked.
    for (const [field, option] of [[SERVICE, service.name], ...steps] as const) {
      await expect.element(button("Redirect")).toBeDisabled();
      await select(field).selectOptions(option);
    }
    await button("Redirect").click();
    // The whole list is compared, so a second action would fail the test just as a missing one
    // would.
    expect(handedOn).toEqual([
      ["ReassignCase", expect.objectContaining({ id: 5, departmentId: service.id, department: service, ...expected })],
    ]);
  },
);

test("another pathway takes back the triage hub, another service everything", async () => {
  await redirect([
    { target: "All", targetDepartment: CARDIOLOGY },
    { target: "Inbox", targetDepartment: PODIATRY },
    { target: "Inbox", targetDepartment: DIABETES },
  ]);
  // The rules name Podiatry between the two Northfield services, yet these end up in one group.
  // The text of a group is that of its options run together, hence "CardiologyDiabetes".
  const groups = [...select(SERVICE).element().querySelectorAll("optgroup")];
  expect(groups.map(({ label, textContent }) => [label, textContent])).toEqual([
    ["Northfield", "CardiologyDiabetes"],
    ["Southmead", "Podiatry"],
  ]);

  await select(SERVICE).selectOptions("Cardiology");
  await select("Pathway").selectOptions("Chest pain");
  await select("Triage hub").selectOptions("East");
  await select("Send to").selectOptions("Shared inbox");
  await expect.element(button("Redirect")).toBeEnabled();
  // Murmurs has no hubs, so the form is complete again although the chosen hub is gone.
  await select("Pathway").selectOptions("Murmurs");
  await expect.element(button("Redirect")).toBeEnabled();
  // Going back to Chest pain shows that East was dropped and not merely hidden, while the answer
  // to "Send to" outlives both changes of pathway.
  await select("Pathway").selectOptions("Chest pain");
  await expect.element(select("Triage hub")).toHaveValue("");
  await expect.element(select("Send to")).toHaveValue("Inbox");

  // Podiatry takes cases by inbox only, so there is nothing to ask about the recipient. Returning
  // to Cardiology then finds each answer empty, including the one that survived the change of
  // pathway.
  await select(SERVICE).selectOptions("Podiatry");
  await expect.element(select("Send to")).not.toBeInTheDocument();
  await select(SERVICE).selectOptions("Cardiology");
  await expect.element(select("Pathway")).toHaveValue("");
  await expect.element(select("Send to")).toHaveValue("");
});

test("typed answers are given up only after a question, and not for a case that has left the screen", async () => {
  await redirect([{ target: "Inbox", targetDepartment: PODIATRY }], false);
  await select(SERVICE).selectOptions("Podiatry");
  await button("Redirect").click();
  // Declining leaves the form as it was: 32 is the id of Podiatry.
  await button("No").click();
  await expect.element(select(SERVICE)).toHaveValue("32");
  await button("Redirect").click();
  await expect.element(page.getByText(/^All fields will be cleared/)).toBeVisible();
  // The case is withdrawn while the question is still open. The late "Yes" closes the question but
  // must not hand on a case that is no longer there.
  tell("CancelReassigningCase");
  await expect.element(page.getByText("Redirecting case 5").last()).not.toBeInTheDocument();
  await button("Yes").click();
  await expect.element(button("Yes")).not.toBeInTheDocument();
  expect(handedOn).toEqual([]);
});

const DESTINATION = "Please select a pathway from the dropdown list below:";
/**
 * A destination with hubs is offered as pathway and hub in one option. This one stands for pathway
 * 2 and hub 22.
 */
const HUB = "Chest pain (West)";

// An urgent case is offered urgent hubs only: of Cardiology's three destinations West alone
// remains, and Podiatry, which has no hubs, leaves none. For other cases a service without
// pathways is offered under its own name.
test.each<[what: string, Partial<CaseRecord>, ServiceTarget, options: string[], expected?: object]>([
  ["any", {}, CARDIOLOGY, ["Murmurs", "Chest pain (East)", HUB], { pathwayId: 2, triageHubId: 22 }],
  ["an urgent", { triageHubUrgent: true }, CARDIOLOGY, [HUB], { pathwayId: 2, triageHubId: 22 }],
  ["any", {}, PODIATRY, ["Podiatry"], { pathwayId: 0, triageHubId: 0 }],
  ["an urgent", { triageHubUrgent: true }, PODIATRY, []],
])(
  "an outcome passes %s case on to what its service has for it",
  async (_what, details, department, options, expected) => {
    const outcome: ReportOutcome = { id: 3, name: "Refer on", redirectService: { department } };
    tell("ReassigningOutcome", { call: persist({ ...CASE, ...details }), outcome: persist(outcome) });
    const destination = select(DESTINATION);
    // Waiting for the focus checks that the field receives it, and also makes sure the dialog is
    // there before its options are read.
    await expect.element(destination).toHaveFocus();
    const offered = [...destination.element().querySelectorAll("option")].map(({ text }) => text);
    expect(offered).toEqual(["-- Select a service--", ...options]);
    await expect.element(button("Confirm")).toBeDisabled();
    // Without a destination the disabled button is the whole expectation.
    if (!expected) return;

    // The last option is taken: West for Cardiology, giving 2 and 22, and the service itself for
    // Podiatry, giving 0 and 0.
    await destination.selectOptions(options.at(-1) ?? "");
    await button("Confirm").click();
    expect(handedOn).toEqual([
      ["ConfirmReassignOutcome", expect.objectContaining({ id: 5, departmentId: department.id, outcome, ...expected })],
    ]);
  },
);

test("an outcome that passes the case on clears answers only after a question", async () => {
  // The filled field in the draft is what brings up the question. The same outcome on a case
  // without a draft is confirmed at once in the test above.
  const draftSummary = { fieldValues: [{ field: { id: 1, componentType: "Text" }, value: "Benign" }] };
  const outcome = { id: 3, redirectService: { department: PODIATRY } };
  tell("ReassigningOutcome", { call: persist({ ...CASE, draftSummary }), outcome: persist(outcome) });
  await select(DESTINATION).selectOptions("Podiatry");
  await button("Confirm").click();
  await button("No").click();
  expect(handedOn).toEqual([]);
  await button("Confirm").click();
  await button("Yes").click();
  // Polls, because the action may follow the click on "Yes" with a delay.
  await expect.poll(() => handedOn).toHaveLength(1);
});

// The current service decides what is offered: 31 is Cardiology, 34 is Triage, and 99 is not among
// the user's services.
test.each([
  ["a specialist service", 31, ["Cardiology", "Podiatry"]],
  ["a service that passes cases on", 34, ["Triage"]],
  ["a service that is no longer theirs", 99, []],
])("for %s an addendum is written in its own kind of service", async (_what, currentManagingServiceId, offered) => {
  // The user does not manage Podiatry, yet it is offered when Cardiology is current, since the
  // rules passed with the case name it.
  const user = { id: 9, managingServices: [CARDIOLOGY, TRIAGE] };
  store.dispatch({ type: "UserFetched", args: { user, currentManagingServiceId } });
  const call = persist({ ...CASE, ersStatus: "Submitted" });
  tell("AddaddendumCase", { call, rules: [CARDIOLOGY, PODIATRY, TRIAGE] });
  const service = select("Select a service to create addendum");
  await expect.element(service).toHaveFocus();
  expect(optionsOf(service)).toEqual(["- Select -", ...offered]);
  // Podiatry in the first row and Triage in the second. The third row has nothing to choose and
  // ends here.
  const last = offered.at(-1);
  if (!last) return;

  await service.selectOptions(last);
  await button("Create").click();
  await expect.element(page.getByText(/^Please be aware .* the report of case 5\?$/)).toBeVisible();
  await button("Yes").click();
  const departmentId = last === "Triage" ? 34 : 32;
  // Other actions and another order would pass too; what counts is that the addendum is added, the
  // report hidden and the dialog closed.
  await expect
    .poll(() => handedOn)
    .toEqual(
      expect.arrayContaining([
        ["AddAddendum", { id: 5, departmentId, pathwayId: 0, triageHubId: 0 }],
        ["HideReport"],
        ["CancelAddaddendumCase"],
      ]),
    );
});
