/*
 * Changes a patient's telephone number once a code sent to it has been entered, and opens the PDFs
 * of a case's report. The entry lives in the store under patientRecord: the simple actions open,
 * edit and close it, RequestPatientPhoneVerification asks for a code, and SavePatientPhoneNumber
 * sends what was entered. When the entry was opened with SEND_REPORT, the same save sends a report
 * to the number and reads the case list again.
 */
import { attempt } from "../../common/actions/attempt";
import { notify } from "../../common/actions/notify";
import { announceCode, refuseNumber, requestCode, WRONG_CODE, withoutBlanks } from "../../common/actions/phoneCodes";
import { whileBusy } from "../../common/actions/whileBusy";
import type { Id } from "../../common/records/people/UserRecord";
import { openBrowser } from "../../common/utils/detectBroswer";
import { http } from "../../common/utils/server/http";
import { Refusal } from "../../common/utils/server/mustSucceed";
import { path } from "../../common/utils/server/path";
import { SERVER_ADDRESS } from "../../common/utils/server/settings";
import { buildActions, type HandlerContext, SimpleAction } from "../../common/utils/store/buildActions";
import { mobileAndLandlinePhoneValid } from "../../common/utils/texts/phoneNumbers";
import type { PatientPhoneEdit } from "../reducers/patientRecord";
import type { DoctorState } from "../store";
import { claimWizard } from "./caseInWizard";
import { MessageListActions } from "./MessageListActions";

type PatientNumber = { patientRecordId: Id; phoneNumber: string };
type SavedNumber = { success?: boolean; patient?: { phoneNumber?: string } };

/** The telephone number of a patient, proved by a code that is sent to it, and the files of a case's report. */
export const PatientRecordActions = buildActions({
  OpenPatientPhoneEditModal: SimpleAction<PatientPhoneEdit>(),
  CancelPatientPhoneEditing: SimpleAction(),
  UpdatePatientPhoneNumber: SimpleAction<string>(),
  UpdatePatientPhoneVerificationCode: SimpleAction<string>(),
  ClearPatientPhoneVerification: SimpleAction(),
  /** The number that the case being built can count on. */
  UpdateTempPatientPhoneNumber: SimpleAction<string | null>(),

  async RequestPatientPhoneVerification(
    context: HandlerContext<string | undefined>,
    { patientRecordId, phoneNumber }: PatientNumber,
  ): Promise<void> {
    // An incomplete number such as "07 700 9__ ___" is turned down here, before a request is made.
    if (!mobileAndLandlinePhoneValid(phoneNumber)) {
      refuseNumber(context);
      return;
    }
    const isOnItsWay = await requestCode(context, {
      address: "/patients/requestPhoneVerificationCode",
      fields: { patientRecordId, phoneNumber },
      // A function and not a value, so that it gives the number in the dialog at the moment it is
      // called, which may have changed since the request.
      numberShown: () => phoneEdit(context)?.get("phoneNumber"),
    });
    // An answer without a challenge brings no notice, as no code is on its way then.
    if (isOnItsWay) await announceCode(phoneNumber);
  },

  /** Ends the entry, whatever the server says. */
  async SavePatientPhoneNumber(context: HandlerContext, patientRecordId: Id): Promise<void> {
    const { CancelPatientPhoneEditing, UpdateTempPatientPhoneNumber } = PatientRecordActions.Actions;
    const { FetchMessages } = MessageListActions.Actions;
    // Read once before the request; what happens to the dialog during the wait doesn't change what
    // is sent.
    const edit = phoneEdit(context);
    if (!edit) return;
    const sendsReport = edit.get("actionType") === "SEND_REPORT";
    // Blanks are taken out of the number and the code. The consultation's id is added only for a
    // report, since spreading false adds nothing.
    const fields = {
      patientRecordId,
      phoneNumber: withoutBlanks(edit.get("phoneNumber")),
      verificationCode: withoutBlanks(edit.get("verificationCode")),
      verification: edit.get("verification"),
      ...(sendsReport && { consultationId: edit.get("consultationId") }),
    };
    const save = async (): Promise<SavedNumber> => {
      const address = sendsReport ? "/patients/setSendPatientReportBySMS" : "/patients/updateMobilePhoneNumber";
      const answer = await http.post<SavedNumber>(address, fields);
      // A request can go through and still be refused. Throwing makes attempt treat { success:
      // false } or {} like a failed request, with the same message.
      if (!answer.success) throw new Refusal({});
      return answer;
    };

    // Joined before the wait, so that the check afterwards speaks of the case in which the save
    // began.
    const isSameCase = claimWizard.join();
    const saved = await attempt(context, save, WRONG_CODE);
    // Runs after a failure too. In another case it must not, or it would close the dialog of the
    // next patient.
    if (isSameCase()) context.dispatch(CancelPatientPhoneEditing());
    if (!saved) return;
    // The report was sent whichever case is open by now, so the list and the notice don't depend
    // on isSameCase. The number does, because it belongs to the case being built.
    if (sendsReport) {
      await context.dispatch(FetchMessages({ period: "outstanding", offset: 0 }));
      await notify("success", "Patient report sent", { corner: "topRight", seconds: 4.5 });
    } else if (isSameCase()) {
      // The number is taken from the server's answer and not from the entry; without one there,
      // null is stored.
      context.dispatch(UpdateTempPatientPhoneNumber(saved.patient?.phoneNumber ?? null));
    }
  },

  async DownloadReportPdf(context: HandlerContext, code: string): Promise<void> {
    await download(context, path`/consultation/downloadReportPdf?code=${code}&attach=true`);
  },

  async DownloadReportPdfById(context: HandlerContext, { code, p }: { code: string; p: string }): Promise<void> {
    // path encodes each value, so a code with & or # in it stays one parameter.
    await download(context, path`/consultation/downloadReportPdf?code=${code}&attach=true&p=${p}`);
  },

  async DownloadDoctorReport(context: HandlerContext, code: string): Promise<void> {
    await download(context, path`/consultation/downloadDoctorReportPdf?code=${code}`);
  },
});

/**
 * Gives nothing while no entry is open; callers have to allow for that.
 */
function phoneEdit({ currentState }: Pick<HandlerContext, "currentState">) {
  return currentState<DoctorState>().getIn(["patientRecord", "updatingPatientMobileNumber"]);
}

/**
 * path gives only the part from the first slash on, so the server's address goes in front.
 */
async function download(context: HandlerContext, address: string): Promise<void> {
  await whileBusy(context, async () => openBrowser(SERVER_ADDRESS + address));
}
