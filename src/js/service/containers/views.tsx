import type { ReactElement } from "react";
import { ServiceHeadingRow } from "../../common/components/ServiceHeadingRow";
import type { Views } from "../../common/components/ShownView";
import type { StoreProps } from "../../common/immutable-store";
import { later } from "../../common/utils/later";
import type { ServicePageState } from "../store";

const ImageLibrary = later(async () => (await import("../../doctor/components/ImageLibrary")).ImageLibrary);
const ServiceConfiguration = later(async () => (await import("./config/ServiceConfiguration")).ServiceConfiguration);
const ServiceManager = later(async () => (await import("./ServiceManager")).ServiceManager);

type Props = StoreProps<ServicePageState>;

/** The service's views. The ones that are named alone are still to come. */
export const views: Views<ServicePageState> = {
  users: (props) => <ServiceManager {...props} />,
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
  roster: Heading,
  inbox: Heading,
  outcomes: Heading,
  analytics: Heading,
  forms: Heading,
  configuration: (props) => <ServiceConfiguration {...props} />,
  ers: Heading,
};

function Heading({ store, dispatch }: Props): ReactElement | null {
  const service = store.get("service").get("selected");
  return service && <ServiceHeadingRow service={service} user={store.get("user")} dispatch={dispatch} />;
}
