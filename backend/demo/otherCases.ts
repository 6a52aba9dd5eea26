/*
 * Adds cases in many stages, from a bare draft to one that was redirected, answered and rated.
 * Each is told as a CaseStory: it starts with a time, a person and the subject, and its chained
 * steps play the case forward, with at() giving the time of what follows. Where the chain ends
 * decides what the case shows: without send() it stays a draft, and without an answer it is
 * outstanding. Times count back from now, so steps must be given in rising order and stay in the
 * past.
 */
import { answersOn } from "../state/cases/formAnswers";
import type { State } from "../state/State";
import { CaseStory } from "./CaseStory";
import { DAY, filledIn, HOUR, hoursAgo, picture } from "./caseParts";
import { SYMPTOMS_FORM } from "./clinicForms";
import { NHS_NUMBERS } from "./register";

/** In the inbox without a specialist's report: from an older system, from outside, and from a patient. */
export function addUnusualCases(state: State): void {
  const past = hoursAgo(500 * 24);
  // Nothing is written or sent: the record from 500 days ago stands as it is created.
  new CaseStory(state, past, "referrer", { type: "HISTORICAL", to: "dermatology", patient: "9000000017" });

  const mailed = hoursAgo(7 * 24);
  // Goes out by mail, to three recipients in different states: one failed, one pending, and one
  // with no status at all.
  new CaseStory(state, mailed, "referrer", { to: "cataract", patient: NHS_NUMBERS.withoutPhone })
    .write("Cataracts on both sides, she no longer drives at night.")
    .send()
    .happens((consultation) =>
      consultation.exchange.mailOut([
        { email: "harbour-eye.clinics@nhs.net", type: "TO", status: "Undelivered", success: false },
        { email: "harbour-eye.surgery@nhs.net", type: "ADDITIONAL", status: "Pending" },
        { email: "abbey-lane.reports@vornalix.test", type: "CC" },
      ]),
    );

  const answered = hoursAgo(2.5 * 24);
  // The answers are built from the same form that the questionnaire carries, so that their fields
  // match it.
  const answers = answersOn(SYMPTOMS_FORM, filledIn(SYMPTOMS_FORM, "A dry cough, worst when I lie down."));
  // The id is provisional: linkQuestionnaires replaces it with that of the link it creates. Until
  // then it must not equal the id of an existing interaction, or the case would count as linked
  // already.
  const cough = { id: 71, phoneNumber: "07700765870", form: SYMPTOMS_FORM };
  // Sent three and a half days ago and returned a day later.
  new CaseStory(state, answered - DAY, "referrer", { patient: "9434765870", questionnaire: cough })
    .at(answered)
    .happens((consultation) => consultation.returnQuestionnaire(answers));
}

/** With more than one service, and with more than one GP. */
export function addSharedCases(state: State): void {
  // Asked 13 days ago, redirected after one day and answered after two, that is 11 days ago.
  const asked = hoursAgo(13 * 24);
  new CaseStory(state, asked, "referrer", { to: "rashes", patient: "9000000009" })
    .write("Brown, scaling skin above both ankles, and her shoes are tight in the evening.")
    .send()
    .at(asked + DAY)
    .redirect(
      "The skin suffers from the swelling, not the other way round. My colleagues should see her heart.",
      "heartFailure",
    )
    .at(asked + 2 * DAY)
    .answer("The echocardiogram is normal. Compression stockings will do.")
    .read()
    .rate(5);

  const called = hoursAgo(15 * 24);
  // The call lasts a sixth of an hour, ten minutes, and the written answer follows at the time of
  // hanging up.
  new CaseStory(state, called, "twostep", { type: "CALL", to: "cardiology", patient: "9434765870" })
    .call()
    .claim()
    .at(called + HOUR / 6)
    .hangUp()
    .answer("Stop the beta blocker for three days before the exercise test.")
    .read()
    .rate(4);
}

/** Awaiting a response: from a service that nobody has claimed it for, after a call, and from a patient. */
export function addOutstandingCases(state: State): void {
  const invited = hoursAgo(9 * 24);
  // Another provisional id, different from the one in addUnusualCases.
  const unanswered = { id: 72, phoneNumber: "07700000076", form: SYMPTOMS_FORM };
  // Invited nine days ago and expired after seven, so it ran out two days ago without an answer.
  new CaseStory(state, invited, "referrer", { patient: "9000000076", questionnaire: unanswered })
    .at(invited + 7 * DAY)
    .happens((consultation) => consultation.expireQuestionnaire());

  const called = hoursAgo(5);
  // The specialist hung up after twelve minutes and has written no answer, which keeps the case
  // outstanding.
  new CaseStory(state, called, "referrer", { type: "CALL", to: "cardiology", patient: "9000000068" })
    .call()
    .claim()
    .at(called + HOUR / 5)
    .hangUp();

  const answered = hoursAgo(12 * 24);
  // Sent 13 days ago and answered 12 days ago. The new question comes ten days after the answer,
  // so the case has been waiting again for two days.
  new CaseStory(state, answered - DAY, "referrer", { to: "rashes", patient: "9434765927", signpostedBy: "behaviour" })
    .write("Sore, cracked corners of the mouth for a month.")
    .send()
    .at(answered)
    .answer("Miconazole cream twice a day for ten days.")
    .read()
    .at(answered + 10 * DAY)
    .ask("They are back a week after the cream. Shall I look for a lack of iron?");

  // The folder belongs to the case, and the pictures are put into it after sending. Nobody claims
  // the case.
  const { folder } = new CaseStory(state, hoursAgo(3), "referrer", { to: "skinCancer", patient: NHS_NUMBERS.usual })
    .write("New dark lesion on the right calf with an uneven edge.")
    .send().consultation;
  // Both pictures are stored with the same marks.
  const marks = { consented: true };
  state.folders.store(folder, picture("Right calf, close-up.svg", "#e3b59a", "#6d3f2c"), marks);
  state.folders.store(folder, picture("Right calf, from further away.svg", "#e7bda4", "#8a5a44"), marks);
}

/** One by the referrer, one that the assistant prepared. */
export function addDrafts(state: State): void {
  // Begun 27 hours ago and last written an hour later. It is the referrer's case, with the
  // assistant named as the one who prepared it.
  new CaseStory(state, hoursAgo(27), "referrer", { to: "rashes", patient: "9000000009", assistant: "assistant" })
    .at(hoursAgo(26))
    .write("Rash after the second dose of amoxicillin.");
  new CaseStory(state, hoursAgo(2), "referrer", { to: "rashes", patient: "9000000041" })
    .at(hoursAgo(1))
    .write("Recurrent cold sores, now near the eye.");
}

/** Of other practices. */
export function addCasesElsewhere(state: State): void {
  new CaseStory(state, hoursAgo(20), "forgetful", { to: "rashes", patient: "9000000203" })
    .write("Psoriasis that no longer answers to calcipotriol.")
    .send();
  new CaseStory(state, hoursAgo(0), "partner", { type: "CALL", to: "cardiology", patient: "9000000211" }).call(true);

  // Shared by the two calls below. Without as const the type would widen to string and no longer
  // fit the options of a case.
  const call = { type: "CALL", to: "gastroenterology", patient: "9000000203" } as const;
  const yesterday = hoursAgo(25);
  new CaseStory(state, yesterday, "caller", call)
    .call()
    .claim()
    .at(yesterday + HOUR / 6)
    .hangUp()
    .answer("Stop the ibuprofen and repeat the blood count in a week.");
  // Begun six minutes ago and claimed, but never hung up: this call keeps the service's specialist
  // busy, as the description of Gastroenterology says.
  new CaseStory(state, hoursAgo(0.1), "caller", call).call().claim();
}

/** The referrer's colleagues have so little that every change shows. */
export function addColleaguesCases(state: State): void {
  // Both colleagues ask about the same patient; the registrar's case is sent, while the locum's
  // stays a draft.
  const patient = NHS_NUMBERS.genderChanged;
  new CaseStory(state, hoursAgo(6), "registrar", { to: "rashes", patient })
    .write("Rosacea that has come back under metronidazole gel.")
    .send();
  new CaseStory(state, hoursAgo(4), "locum", { to: "rashes", patient }).write("Cracked heels, worse in winter.");
}
