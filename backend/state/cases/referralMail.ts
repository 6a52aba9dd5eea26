/*
 * Fills a service's e-mail template with the details of a case and gives the finished HTML. The
 * values are gathered in a map by placeholder name, and one pass over the template puts them in.
 */
import { dateOfBirthLabel } from "../../../src/js/common/utils/cases/patientDates";
import { html } from "../../../src/js/common/utils/texts/markup";
import { describeForCase, isRestricted } from "../patients/patientForCase";
import type { State } from "../State";
import { type Choice, emailTemplateOf } from "../services/choice";
import type { Case } from "./Case";
import { textOfReferral } from "./caseText";

/** The service's own template with what the case says in its places. Whatever people typed stays text. */
export function referralMail(state: State, consultation: Case, choice: Choice): string | undefined {
  const values = valuesOf(state, consultation, choice);
  // The line breaks become tags after the value has gone through html; the other way round, the
  // tags would be treated as typed text. Values aren't searched again, so a typed "${form}" stays
  // as it is, and so does a placeholder whose name isn't in the map.
  const filled = emailTemplateOf(choice).replace(/\$\{(\w+)\}/g, (placeholder, key) =>
    values.has(key) ? String(html`${values.get(key)}`).replaceAll("\n", "<br>") : placeholder,
  );
  // An empty result counts as no mail at all.
  return filled || undefined;
}

function valuesOf(state: State, consultation: Case, choice: Choice) {
  const { id, patient, requester } = consultation;
  const { service, pathway, triageHub } = choice;
  const { practice, fullName, nhsNumber, details } = patient;
  // These keys are the names that a template can use. A restricted patient's address is left
  // empty.
  return new Map(
    Object.entries({
      caseId: id,
      serviceName: service.name,
      pathwayName: pathway?.name,
      triageHubName: triageHub?.name,
      icbName: state.organisations.ccgsOf(practice.ccgIds)[0]?.name,
      practiceName: practice.name,
      practiceEmail: practice.reportEmailAddress,
      practiceAddress: practice.address,
      practiceDirectDialNumber: practice.directDialNumber,
      requesterName: requester.fullname,
      patientName: fullName,
      nhsNumber: patient.nationalNumber,
      patientDateOfBirth: dateOfBirthLabel(details.dateOfBirth),
      patientAddress: isRestricted(state, patient) ? "" : describeForCase(state, practice, nhsNumber)?.address,
      form: textOfReferral(consultation),
    }),
  );
}
