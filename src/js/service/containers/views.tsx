/*
 * Maps the name of each service view to what draws it, mostly a panel whose code is imported when
 * needed. The page's store and dispatch go through to the panels as props; the image library and
 * the referral forms get further values, read from the service's part of the store.
 */
import type { ReactElement } from "react";
import { ServiceHeadingRow } from "../../common/components/frame/ServiceHeadingRow";
import type { Views } from "../../common/components/frame/ShownView";
import { laterPanel } from "../../common/components/lists/laterPanel";
import type { StoreProps } from "../../common/immutable-store";
import type { ServicePageState } from "../store";
import { designerProps } from "../utils/designerProps";

/**
 * These are created once, outside any render, so that React sees the same component type each time
 * and keeps a view's state while the page renders again.
 */
const ImageLibrary = laterPanel(async () => (await import("../../doctor/components/files/ImageLibrary")).ImageLibrary);
const ReferralFormsManager = laterPanel(async () => (await import("./ReferralFormsManager")).ReferralFormsManager);
const ServiceAnalytics = laterPanel(async () => (await import("./ServiceAnalytics/ServiceAnalytics")).ServiceAnalytics);
const ServiceConfiguration = laterPanel(
  async () => (await import("./config/ServiceConfiguration")).ServiceConfiguration,
);
const ServiceErsOutbox = laterPanel(async () => (await import("./ServiceErsOutbox")).ServiceErsOutbox);
const ServiceManager = laterPanel(async () => (await import("./ServiceManager")).ServiceManager);
const ServiceOutcomes = laterPanel(async () => (await import("./ServiceOutcomes")).ServiceOutcomes);
const ServiceRoster = laterPanel(async () => (await import("./ServiceRoster")).ServiceRoster);
const ServiceSharedInbox = laterPanel(async () => (await import("./ServiceSharedInbox")).ServiceSharedInbox);

type Props = StoreProps<ServicePageState>;

/** The service's views. */
export const views: Views<ServicePageState> = {
  users: (props) => <ServiceManager {...props} />,
  // The library is the doctor's own component, so the service's heading is put above it here, and
  // the clinicians are handed in from the service's state.
  files: (props) => (
    <>
      <Heading {...props} />
      <ImageLibrary
        {...props}
        disabledFeatures
        fromAdminPage
        clinicians={props.store.get("service").get("clinicians")}
      />
    </>
  ),
  roster: (props) => <ServiceRoster {...props} />,
  inbox: (props) => <ServiceSharedInbox {...props} />,
  outcomes: (props) => <ServiceOutcomes {...props} />,
  analytics: (props) => <ServiceAnalytics {...props} />,
  forms: ReferralForms,
  configuration: (props) => <ServiceConfiguration {...props} />,
  ers: (props) => <ServiceErsOutbox {...props} />,
};

/**
 * The named props stand after the spread, so they win over any of the same name from
 * designerProps. The entity is the selected service.
 */
function ReferralForms(props: Props): ReactElement {
  const service = props.store.get("service");
  return (
    <ReferralFormsManager
      {...designerProps(props)}
      entityType="service"
      entity={service.get("selected")}
      managingOrganizations={service.get("managingOrganizations")}
    />
  );
}

/**
 * Until a service is selected this draws nothing, while the library below it is rendered all the
 * same.
 */
function Heading({ store, dispatch }: Props): ReactElement | null {
  const service = store.get("service").get("selected");
  return service && <ServiceHeadingRow service={service} user={store.get("user")} dispatch={dispatch} />;
}
