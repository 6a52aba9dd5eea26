/*
 * Opens the case wizard in a real browser page at a chosen step, with canned server answers. The
 * state is built by dispatching actions as the application does, first the draft and then the
 * user, and a small root connects the wizard and its dialogs to that store. Tests give only what
 * differs from the defaults.
 */
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../../../common/actions/fixture";
import { Dialogs } from "../../../../common/components/dialogs/Dialogs";
import { Theme } from "../../../../common/components/frame/Theme";
import { connectStore } from "../../../../common/immutable-store";
import type { NewCall } from "../../../../common/records/cases/NewCall";
import type { PatientFileRecord } from "../../../../common/records/files/PatientFolderRecord";
import type { UserRecord } from "../../../../common/records/people/UserRecord";
import type { ServiceOffer } from "../../../../common/records/services/ServiceOffer";
import { WarningDialog } from "../../../containers/WarningDialog";
import { storeAfter } from "../../../reducers/fixture";
import type { DoctorState } from "../../../store";
import { CreateCaseWizard } from ".";

type Given = {
  /**
   * The step is required, as it decides what the wizard shows; other fields may be left out.
   */
  newCall: Partial<NewCall> & Pick<NewCall, "step">;
  service?: Partial<ServiceOffer>;
  user?: Partial<UserRecord["user"]>;
  /**
   * Keyed by method and path, such as "post /consultation/availability".
   */
  answers?: Record<string, unknown>;
  width?: number;
};

/** A file of the case, perhaps a picture with this label. */
export const file = (id: number, label?: string) =>
  ({ id, name: `${id}.jpg`, metadata: label && { "Vornalix/ImageClassificationId": label } }) as PatientFileRecord;

/** The referrer's wizard at one of its steps, with the application's dialogs. */
export async function openWizard({ newCall, service, user, answers = {}, width = 1280 }: Given) {
  // Set before rendering, so that the first layout and its media queries already see this width.
  await page.viewport(width, 900);
  // The given answers are spread last, so one with the same key replaces the default whole; it is
  // not merged with it.
  const { requests } = startWith({
    "post /api/gpc/carerecord": {},
    "post /consultation/availability": { callbackAvailable: true, textAvailable: true },
    ...answers,
  });
  // The id matches the specialityId below. A test that overrides it must pass the same
  // specialityId in newCall, or the chosen service will not be found.
  const specialities = [{ id: 1, name: "Skin", minimumAttachments: null, ...service } as ServiceOffer];
  const store = storeAfter({
    type: "EditDraftConsultation",
    args: { specialityId: 1, specialities, patient: { nhsNumber: "9434765919" }, ...newCall },
  });
  // A single practice, whose id is the currentPracticeId below. Tests that pass their own
  // practices should keep one with id 3.
  const practices = [{ id: 3, name: "Elm Surgery" }];
  store.dispatch({
    type: "UserFetched",
    args: { user: { id: 7, username: "gp@nhs.net", practices, ...user }, currentPracticeId: 3 },
  });
  // The warning dialog is mounted here under the same flag as on the real page, since the wizard
  // does not bring it along.
  const Root = connectStore<DoctorState>(
    (props) => (
      <Theme>
        <CreateCaseWizard {...props} user={props.store.get("user")} />
        {props.store.get("user").get("showWarningDialog") && (
          <WarningDialog user={props.store.get("user")} dispatch={props.dispatch} />
        )}
        <Dialogs {...props} />
      </Theme>
    ),
    store,
  );
  await render(<Root />);
  return { ...store, requests };
}
