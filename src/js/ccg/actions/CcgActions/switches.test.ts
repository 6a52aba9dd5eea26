/*
 * Runs the switch actions through a real store before a stubbed server, in two tables. A row gives
 * the action, the body the server must get and what the plain action must carry. Practice switches
 * must be followed by both kinds of figures; group switches must send one request and no more.
 */
import { expect, test, vi } from "vitest";
import { ADDRESS, NORTHMOOR, startCcg } from "../fixture";
import { CcgActions } from ".";

const { Actions } = CcgActions;

const SETTING = "PatientPractice";
const OPTIONS = ["ShowThisPractice"];
const DELIVERY = {
  reportDeliverySetting: SETTING,
  reportDeliveryOptionSettings: OPTIONS,
  ifShowPatientsSMS: true,
  defaultCheckedPatientsSMS: false,
};
/**
 * The options leave as JSON text, while the plain action carries them as the array they were.
 */
const SENT_DELIVERY = { ...DELIVERY, reportDeliveryOptionSettings: '["ShowThisPractice"]' };
/**
 * The two text message settings are sent to the server but are missing here, since the switch does
 * not name them for its plain action.
 */
const TOLD_DELIVERY = { reportDeliverySetting: SETTING, reportDeliveryOptionSettings: OPTIONS };
const EMIS = { emisReportMode: "RequiresApproval" };
const SYSTEM_ONE = { systemOneReportMode: "SyncImmediately" };

const PRACTICE = `${ADDRESS}/practices/6`;
const practiceId = 6;
const ccgId = 1;

test.each([
  [
    "SwitchDisabledMode",
    Actions.SwitchDisabledMode({ practiceId, disabledModa: { calls: true } }),
    { calls: true },
    undefined,
  ],
  [
    "SwitchPracticeMode",
    Actions.SwitchPracticeMode({ practiceId, mode: "on" }),
    { mode: "on" },
    { practiceId, mode: "on" },
  ],
  [
    "SwitchPracticeReportDeliverySetting",
    Actions.SwitchPracticeReportDeliverySetting({ practiceId, ...DELIVERY }),
    SENT_DELIVERY,
    { practiceId, ...TOLD_DELIVERY },
  ],
  [
    "SwitchPracticeEmisReportMode",
    Actions.SwitchPracticeEmisReportMode({ practiceId, ...EMIS }),
    EMIS,
    { practiceId, ...EMIS },
  ],
  [
    "SwitchPracticeSystemOneReportMode",
    Actions.SwitchPracticeSystemOneReportMode({ practiceId, ...SYSTEM_ONE }),
    SYSTEM_ONE,
    { practiceId, ...SYSTEM_ONE },
  ],
])("%s changes one practice, and the figures follow", async (name, action, sent, plain) => {
  const { dispatch, requests, ccg, told } = startCcg({
    [`post ${PRACTICE}`]: { ...NORTHMOOR, name: "Changed" },
    [`post ${ADDRESS}/cases/statistics`]: {},
    [`post ${ADDRESS}/referrer/statistics`]: {},
  });
  await dispatch(action);
  // Just the first request is compared, because the requests for figures come after it.
  expect(requests[0]).toEqual([`post ${PRACTICE}`, sent]);
  expect(told(name)).toEqual([plain]);
  // The name comes from the server's answer, which shows that the answer has replaced the selected
  // group.
  expect(ccg().get("selected")?.get("name")).toBe("Changed");
  // Waiting is needed because FetchCcgData does not await its two fetches, so the dispatch above
  // can end while they still run.
  await vi.waitFor(() =>
    expect([told("ToggleLoading"), told("ToggleReferralLoading")]).toEqual([
      [true, false],
      [true, false],
    ]),
  );
});

test.each([
  [
    "SwitchCcgReportDeliverySetting",
    Actions.SwitchCcgReportDeliverySetting({ ccgId, ...DELIVERY }),
    "reportDeliverySetting",
    SENT_DELIVERY,
    TOLD_DELIVERY,
  ],
  ["SwitchCcgEmisReportMode", Actions.SwitchCcgEmisReportMode({ ccgId, ...EMIS }), "emisReportMode", EMIS, EMIS],
  [
    "SwitchCcgSystemOneReportMode",
    Actions.SwitchCcgSystemOneReportMode({ ccgId, ...SYSTEM_ONE }),
    "systemOneReportMode",
    SYSTEM_ONE,
    SYSTEM_ONE,
  ],
  [
    "SwitchCcgEnabledMode",
    Actions.SwitchCcgEnabledMode({ ccgId, enabledMode: "on" }),
    "updateEnabledMode",
    { enabledMode: "on" },
    undefined,
  ],
])("%s changes the whole group, and nothing else is asked for", async (name, action, end, sent, plain) => {
  const { dispatch, requests, ccg, told } = startCcg({ [`post ${ADDRESS}/${end}`]: NORTHMOOR });
  await dispatch(action);
  // The whole list is compared, so a request for figures would make this fail.
  expect(requests).toEqual([[`post ${ADDRESS}/${end}`, sent]]);
  expect(told(name)).toEqual([plain]);
  expect(ccg().get("selected")?.get("id")).toBe(1);
});
