/*
 * Offers a link that unfolds the available services, grouped by provider, with the ways to reach
 * each of them. The services come from the store through props, and a click on the link also
 * dispatches the action that fetches them. Grouping and sorting are done once per list; the split
 * into services that are open for cases and those that are not is made while rendering.
 */
import { Divider } from "antd";
import type { List } from "immutable";
import { type ReactElement, useMemo, useState } from "react";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { TextLink } from "../../../common/components/controls/TextLink";
import { trackEvent } from "../../../common/mixpanel";
import type { ServiceOffer } from "../../../common/records/services/ServiceOffer";
import { classNames } from "../../../common/utils/screen/styled";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { type ContactLine, contactLines, isOpenForCases } from "../../utils/serviceOffer";
import classes from "./OpenServiceDetails.module.css";
import { SpecialityIcon } from "./SpecialityIcon";

type OpenServiceDetailsProps = { services: List<Persistent<ServiceOffer>>; dispatch: Dispatch };

/** Which services there are, and how each can be reached today; one is chosen later. */
export function OpenServiceDetails({ services, dispatch }: OpenServiceDetailsProps): ReactElement {
  const [isOpen, setIsOpen] = useState(false);
  // The list is immutable, so the same reference means the same content, and opening or closing
  // does not sort it again.
  const providers = useMemo(() => providersOf(services), [services]);

  const toggle = (): void => {
    // Tells the action whether services are already here; an empty list counts as not loaded.
    const hasLoadServiceData = services.size > 0;
    dispatch(LiveCallActions.Actions.FetchAvailableDepartments({ onLoadingHomePage: true, hasLoadServiceData }));
    // `isOpen` is still the value from before the click, so this tracks opening and not closing.
    if (!isOpen) trackEvent("Click Show all available services.");
    setIsOpen(!isOpen);
  };

  if (!isOpen) {
    return (
      <div className={classes.closed}>
        <TextLink aria-expanded={false} onClick={toggle}>
          Show all available services.
        </TextLink>
      </div>
    );
  }
  // Filtering keeps the sorted order within both halves. A service out of reach therefore stands
  // after the reachable ones of its provider, however low its `ccgSort` is.
  return (
    <div className={classes.open}>
      <Divider plain>
        <TextLink aria-expanded onClick={toggle}>
          Hide available services <i className="fa fa-caret-up" aria-hidden="true" />
        </TextLink>
      </Divider>
      {providers.map(([name, offered]) => (
        <section key={name} aria-label={name}>
          <h3 className={classes.provider}>
            <MaterialIcon name="local_hospital" className={classes.providerIcon} />
            {name}
          </h3>
          <Services services={offered.filter((service) => isOpenForCases(service))} />
          <Services services={offered.filter((service) => !isOpenForCases(service))} areUnreachable />
        </section>
      ))}
    </div>
  );
}

/** The services by provider: in the order of their first services, external ones last. */
function providersOf(services: List<Persistent<ServiceOffer>>): [name: string, services: ServiceOffer[]][] {
  // Groups keep the order in which their names first appear, and the sort is stable with false
  // before true: Harbour (external), Northmoor, Eastvale becomes Northmoor, Eastvale, Harbour. The
  // first service of a provider decides whether it counts as external. Within a provider a missing
  // `ccgSort` counts as 0.
  const providers = services
    .groupBy((service) => service.get("hospitalName"))
    .sortBy((offered) => Boolean(offered.first()?.get("isExternalHospital")))
    .map((offered) => plain<ServiceOffer[]>(offered.sortBy((service) => service.get("ccgSort") ?? 0)));
  return [...providers];
}

/**
 * Typed over the kinds of contact line, so a new kind does not compile until it has an icon here.
 */
const ICONS: Record<ContactLine["kind"], string> = {
  redirecting: "fa-reply",
  calls: "fa-phone",
  email: "fa-envelope",
  dEvedude: "fa-pencil",
  signpost: "fa-map-signs",
};

type ServicesProps = { services: ServiceOffer[]; areUnreachable?: boolean };

/**
 * `areUnreachable` changes the styling alone; the caller does the sorting out. Contact lines are
 * keyed by `kind`, so a service must not have two lines of the same kind.
 */
function Services({ services, areUnreachable }: ServicesProps): ReactElement | null {
  // A provider with nothing in one of its halves leaves no empty list behind.
  if (services.length === 0) return null;
  return (
    <ul className={classNames(classes.services, areUnreachable && classes.unreachable)}>
      {services.map((service) => (
        <li key={service.id} className={classes.service}>
          <SpecialityIcon service={service} width={50} height={50} mWidth={50} />
          <div>
            <h4 className={classes.name}>{service.name}</h4>
            {contactLines(service).map(({ kind, label, text }) => (
              <div key={kind} className={classes.contact}>
                <i className={`fa fa-fw ${ICONS[kind]}`} aria-hidden="true" />
                <span>
                  <b>{label}</b>
                  {text}
                </span>
              </div>
            ))}
          </div>
        </li>
      ))}
    </ul>
  );
}
