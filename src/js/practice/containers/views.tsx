/*
 * Maps the name of each practice view to what is drawn for it. The panels are made by laterPanel
 * from dynamic imports, so their code can be loaded apart from this module. A view gets the store
 * and dispatch as props; some pass them straight on, while others also take the selected practice
 * or its clinicians out of the store.
 */
import type { ReactElement } from "react";
import type { Views } from "../../common/components/frame/ShownView";
import { laterPanel } from "../../common/components/lists/laterPanel";
import type { StoreProps } from "../../common/immutable-store";
import { designerProps } from "../../service/utils/designerProps";
import type { PracticePageState } from "../store";
import { PracticeHeadingRow } from "./PracticeHeadingRow";

/**
 * The import stands inside a function, so it starts when that is called and not when this module
 * loads; the named export is then picked from the module.
 */
const ImageLibrary = laterPanel(async () => (await import("../../doctor/components/files/ImageLibrary")).ImageLibrary);
const PracticeAnalytics = laterPanel(
  async () => (await import("./PracticeAnalytics/PracticeAnalytics")).PracticeAnalytics,
);
const PracticeApiKey = laterPanel(async () => (await import("./PracticeApiKey")).PracticeApiKey);
const PracticeDrafts = laterPanel(async () => (await import("./PracticeCaseLists/PracticeDrafts")).PracticeDrafts);
const PracticeHistoricalCases = laterPanel(
  async () => (await import("./PracticeCaseLists/PracticeHistoricalCases")).PracticeHistoricalCases,
);
const PracticeInbox = laterPanel(async () => (await import("./PracticeInbox/PracticeInbox")).PracticeInbox);
const PracticeManager = laterPanel(async () => (await import("./PracticeManager")).PracticeManager);
const ReferralFormsManager = laterPanel(
  async () => (await import("../../service/containers/ReferralFormsManager")).ReferralFormsManager,
);

type Props = StoreProps<PracticePageState>;

/** The practice's views. */
export const views: Views<PracticePageState> = {
  admin: (props) => <PracticeManager {...props} />,
  inbox: (props) => <PracticeInbox {...props} />,
  files: (props) => (
    <>
      <Heading {...props} />
      <ImageLibrary
        {...props}
        disabledFeatures
        fromAdminPage
        clinicians={props.store.get("practice").get("clinicians")}
      />
    </>
  ),
  draftCases: (props) => <PracticeDrafts {...props} />,
  historicalCases: (props) => <PracticeHistoricalCases {...props} />,
  analytics: (props) => <PracticeAnalytics {...props} />,
  forms: ReferralForms,
  apiKey: (props) => (
    <>
      <Heading {...props} />
      <PracticeApiKey {...props} />
    </>
  ),
};

/**
 * A declared function is hoisted, so views can refer to it above; it reads the practice state once
 * for both the entity and its managing organizations.
 */
function ReferralForms(props: Props): ReactElement {
  const practice = props.store.get("practice");
  return (
    <ReferralFormsManager
      {...designerProps(props)}
      entityType="practice"
      entity={practice.get("selected")}
      managingOrganizations={practice.get("managingOrganizations")}
    />
  );
}

/**
 * Draws nothing while no practice is selected, so the panel below it can be shown before the
 * record has come.
 */
function Heading({ store, dispatch }: Props): ReactElement | null {
  const practice = store.get("practice").get("selected");
  return practice && <PracticeHeadingRow practice={practice} user={store.get("user")} dispatch={dispatch} />;
}
