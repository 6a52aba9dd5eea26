/*
 * Puts a service's questions to the referrer and returns the answers through `onAnswer`. The form
 * is kept as persistent state, changed answer by answer and turned back into a plain object on
 * submission. Whether Next can be pressed depends on `reachability`, which weighs opening hours
 * against the other ways to contact the chosen service.
 */
import { Button } from "antd";
import { type FormEvent, type ReactElement, useId, useState } from "react";
import { Dialog, FOCUS_FIRST } from "../../../../common/components/dialogs/Dialog";
import { PatientInfoOther } from "../../../../common/components/PatientInfoOther";
import { PatientInfoHeader } from "../../../../common/components/patients/PatientInfoHeader";
import { ReferralFormGrid } from "../../../../common/components/ReferralFormGrid";
import type { ReferralForm } from "../../../../common/records/forms/ReferralForm";
import type { PdsPatient } from "../../../../common/records/patients/PdsPatient";
import { type AnswerChange, withAnswer } from "../../../../common/utils/cases/referralForm";
import { isApp } from "../../../../common/utils/screen/device";
import { useIsPhone } from "../../../../common/utils/screen/useMediaQuery";
import { type Persistent, persist, plain } from "../../../../common/utils/store/persistent";
import { dateAndMinute, getNearestTime } from "../../../../common/utils/times/workingTime";
import { handleFormValidation } from "../../../../common/utils/typing/handleFormValidation";
import { isAtWork, supportsDirectContact } from "../../../utils/serviceOffer";
import classes from "./PrescreenFormModal.module.css";
import type { Choice, Prescreen } from "./useServiceChoice";

/**
 * `onAnswer` is called with the completed form, or with null if the referrer goes back.
 */
type PrescreenFormModalProps = { prescreen: Prescreen; patient?: Persistent<PdsPatient> | null };

/** The questions that a service wants answered before it is contacted. */
export function PrescreenFormModal({
  prescreen: { choice, form: given, onAnswer },
  patient,
}: PrescreenFormModalProps): ReactElement {
  // The Next button stands in the dialog's footer, outside the form element, and this id ties the
  // two together.
  const formId = useId();
  // Converted once, so the answers survive new renders. Another `given` form would not replace
  // them while the dialog stays mounted.
  const [form, setForm] = useState(() => persist(given));
  const { isReachable, tip } = reachability(choice);
  // Small screens leave that to the next step.
  const canGoOn = useIsPhone() || isApp() || isReachable;

  const submit = (event: FormEvent): void => {
    // `noValidate` turns off the browser's own check, so this call decides: the answers go out
    // only if it returns true.
    if (handleFormValidation(event)) onAnswer(plain<ReferralForm>(form));
  };
  // Starts from the current state, so several fields changed before the next render do not
  // overwrite each other.
  const change = (answer: AnswerChange): void => setForm((current) => withAnswer(current, answer));

  return (
    <Dialog
      size="lg"
      title={given.name || "Before you choose this service"}
      hideTitle={Boolean(patient)}
      footer={
        <>
          <Button danger onClick={() => onAnswer(null)}>
            Back
          </Button>
          <Button type="primary" htmlType="submit" form={formId} disabled={!canGoOn}>
            Next
          </Button>
          {tip && <strong className={classes.tip}>{tip}</strong>}
        </>
      }
    >
      {patient && (
        <PatientInfoHeader>
          <PatientInfoOther
            patient={patient}
            hospital={choice.service.hospitalName}
            service={choice.service.name}
            pathway={choice.pathway?.name}
          />
        </PatientInfoHeader>
      )}
      <form id={formId} noValidate onSubmit={submit} {...FOCUS_FIRST}>
        <ReferralFormGrid form={form} responsive disableSpeechRecognition disableOcr onFieldChange={change} />
      </form>
    </Dialog>
  );
}

/**
 * What can only be called has to be at work. The service's hours say nothing of a triage hub with roles of its own: who is
 * there is known to the next step.
 */
function reachability({ service, pathway, triageHub }: Choice): { isReachable: boolean; tip: string } {
  // An empty list of roles does not count: such a hub is judged by the hours below.
  if (triageHub?.roles?.length) return { isReachable: true, tip: "" };
  // The most specific choice decides how contact is made: the hub before the pathway, the pathway
  // before the service.
  const chosen = triageHub ?? pathway ?? service;
  const isCalled = supportsDirectContact(chosen);
  // The ways of contact come from `chosen`, but the hours always from the service itself.
  const isOpen = isCalled && isAtWork(service);
  const { date, minute } = dateAndMinute();
  // A service that can only be called and is closed gives `isReachable` false and a tip with its
  // nearest time. If it also takes mail, it is reachable, yet the tip still appears, as it depends
  // on the call alone. What can't be called gets no tip.
  return {
    isReachable: isOpen || Boolean(chosen.supportsMail || chosen.enableSignposting),
    tip: isCalled && !isOpen ? getNearestTime(service, date, minute) : "",
  };
}
