import { caseSettingsOf } from "../state/choice";
import { written } from "../state/exchangeRecord";
import type { State } from "../state/State";
import {
  choose,
  DAY,
  demoPatient,
  demoPerson,
  filledIn,
  HOUR,
  hoursAgo,
  patientOfAbbeyLane,
  picture,
  specialistOf,
} from "./caseParts";
import { SYMPTOMS_FORM } from "./clinicForms";
import { ORGANISATIONS } from "./organisations";
import { NHS_NUMBERS } from "./register";

/** In the inbox without a specialist's report: from an older system, from outside, and from a patient. */
export function addUnusualCases(state: State): void {
  const requester = demoPerson(state, "referrer");

  const past = hoursAgo(500 * 24);
  state.cases.add("HISTORICAL", requester, patientOfAbbeyLane(state, "9000000017"), {
    choice: choose(state, "dermatology"),
    status: "COMPLETED",
    created: past,
    updated: past,
    lastEvent: "Taken over from the former system",
  });

  const mailed = hoursAgo(7 * 24);
  const eyes = choose(state, "cataract");
  state.cases.add("TEXT", requester, patientOfAbbeyLane(state, NHS_NUMBERS.withoutPhone), {
    choice: eyes,
    status: "COMPLETED",
    fieldValues: filledIn(caseSettingsOf(eyes).inputForm, "Cataracts on both sides, she no longer drives at night."),
    report: { fieldValues: [], at: mailed },
    isRead: true,
    externalEmails: [
      {
        email: "clinics@harbour-eye.test",
        type: "TO",
        status: "Undelivered",
        success: false,
        dateSent: written(mailed),
      },
      { email: "abbeylane@vornalix.test", type: "CC", dateSent: written(mailed) },
    ],
    created: mailed,
    updated: mailed,
    lastEvent: "The e-mail was not delivered",
  });

  const answered = hoursAgo(2.5 * 24);
  state.cases.add("TEXT", requester, patientOfAbbeyLane(state, "9434765870"), {
    status: "COMPLETED",
    questionnaire: {
      id: 71,
      status: "Completed",
      phoneNumber: "07700765870",
      formTemplate: SYMPTOMS_FORM,
      dateInvited: written(answered - DAY),
      dateCompleted: written(answered),
      questionnaireResponses: [{ fieldValues: filledIn(SYMPTOMS_FORM, "A dry cough, worst when I lie down.") }],
    },
    created: answered - DAY,
    updated: answered,
    lastEvent: "Questionnaire answered",
  });
}

/** Awaiting a response: from a service that nobody has claimed it for, after a call, and from a patient. */
export function addOutstandingCases(state: State): void {
  const requester = demoPerson(state, "referrer");

  const invited = hoursAgo(9 * 24);
  state.cases.add("TEXT", requester, patientOfAbbeyLane(state, "9000000076"), {
    status: "CALLED",
    questionnaire: {
      id: 72,
      status: "Invited",
      isExpired: true,
      phoneNumber: "07700000076",
      formTemplate: SYMPTOMS_FORM,
      dateInvited: written(invited),
    },
    created: invited,
    updated: invited + 7 * DAY,
    lastEvent: "The link has expired",
  });

  const cardiology = choose(state, "cardiology");
  state.cases.add("CALL", requester, patientOfAbbeyLane(state, "9000000068"), {
    choice: cardiology,
    specialist: specialistOf(state, cardiology),
    status: "COMPLETED",
    created: hoursAgo(5),
    updated: hoursAgo(5) + HOUR / 5,
    lastEvent: "Call ended",
  });

  const skinCancer = choose(state, "skinCancer");
  const { inputForm } = caseSettingsOf(skinCancer);
  const lesion = state.cases.add("TEXT", requester, patientOfAbbeyLane(state, NHS_NUMBERS.usual), {
    choice: skinCancer,
    status: "CALLED",
    fieldValues: filledIn(inputForm, "New dark lesion on the right calf with an uneven edge."),
    created: hoursAgo(3),
    updated: hoursAgo(3),
    lastEvent: "Sent to the service",
  });
  const marks = { consented: true };
  state.folders.store(lesion.folder, picture("Right calf, close-up.svg", "#e3b59a", "#6d3f2c"), marks);
  state.folders.store(lesion.folder, picture("Right calf, from further away.svg", "#e7bda4", "#8a5a44"), marks);
}

/** One by the referrer, one that the assistant prepared. */
export function addDrafts(state: State): void {
  const requester = demoPerson(state, "referrer");
  const rashes = choose(state, "rashes");
  const { inputForm } = caseSettingsOf(rashes);
  state.cases.add("TEXT", requester, patientOfAbbeyLane(state, "9000000009"), {
    choice: rashes,
    assistant: demoPerson(state, "assistant"),
    fieldValues: filledIn(inputForm, "Rash after the second dose of amoxicillin."),
    created: hoursAgo(27),
    updated: hoursAgo(26),
  });
  state.cases.add("TEXT", requester, patientOfAbbeyLane(state, "9000000041"), {
    choice: rashes,
    fieldValues: filledIn(inputForm, "Recurrent cold sores, now near the eye."),
    created: hoursAgo(2),
    updated: hoursAgo(1),
  });
}

/** Of other practices. */
export function addCasesElsewhere(state: State): void {
  const rashes = choose(state, "rashes");
  state.cases.add("TEXT", demoPerson(state, "forgetful"), demoPatient(state, "9000000203", ORGANISATIONS.brookStreet), {
    choice: rashes,
    status: "CALLED",
    fieldValues: filledIn(caseSettingsOf(rashes).inputForm, "Psoriasis that no longer answers to calcipotriol."),
    created: hoursAgo(20),
    updated: hoursAgo(20),
  });
  state.cases.add("CALL", demoPerson(state, "partner"), demoPatient(state, "9000000211", ORGANISATIONS.castleHill), {
    choice: choose(state, "cardiology"),
    status: "CALLED",
    callback: true,
    created: hoursAgo(0.2),
    updated: hoursAgo(0.2),
  });
}
