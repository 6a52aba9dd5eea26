/*
 * Splits the services into an open and a closed list for the minute at which it renders, and
 * leaves out the heading of an empty one. isWorkingTime decides through slotOf: a slot means open
 * and also supplies the hours shown as a hint, while undefined means closed. Both lists are
 * filtered from one sorted list and so keep its order.
 */
import dayjs from "dayjs";
import type { List } from "immutable";
import type { ReactElement } from "react";
import type { ServiceOffer } from "../../../common/records/services/ServiceOffer";
import type { WorkingHoursSlot } from "../../../common/records/services/WorkingTime";
import { classNames } from "../../../common/utils/screen/styled";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { dateAndMinute, isWorkingTime } from "../../../common/utils/times/workingTime";
import { SpecialityIcon as ServicePicture } from "../../newVersion/component/SpecialityIcon";
import classes from "./EnterNHSNumberStep.module.css";

type Services = List<Persistent<ServiceOffer>>;

/** Which services are at work, and which are not. */
export function ServicePanel({ services }: { services: Services }): ReactElement {
  // Read once per render, so that every service is judged by the same minute.
  const { date, minute } = dateAndMinute();
  const slotOf = (service: Persistent<ServiceOffer>) => isWorkingTime(service, null, date, minute);
  // The leading digit puts names with covid, in upper or lower case, first: COVID-19 Hub sorts as
  // 0COVID-19 Hub, before 1Cardiology.
  const sorted = services.sortBy((service) => `${/covid/i.test(service.get("name")) ? 0 : 1}${service.get("name")}`);
  const isOpen = (service: Persistent<ServiceOffer>): boolean => slotOf(service) !== undefined;
  const open = sorted.filter(isOpen);
  const closed = sorted.filterNot(isOpen);
  return (
    <>
      {open.size > 0 && (
        <section className={classes.services}>
          <h3>Open now:</h3>
          <ServiceList services={open} hintOf={(service) => hoursText(slotOf(service))} />
        </section>
      )}
      {closed.size > 0 && (
        <section className={classNames(classes.services, classes.closed)}>
          <h3>Closed:</h3>
          <ServiceList services={closed} />
        </section>
      )}
    </>
  );
}

/**
 * Without hintOf, as for the closed services, the items get no title.
 */
type ServiceListProps = { services: Services; hintOf?: (service: Persistent<ServiceOffer>) => string | undefined };

function ServiceList({ services, hintOf }: ServiceListProps): ReactElement {
  return (
    <ul>
      {services.map((service) => (
        <li key={service.get("id")} title={hintOf?.(service)}>
          <SpecialityIcon speciality={plain<ServiceOffer>(service)} />
          {service.get("name")}
        </li>
      ))}
    </ul>
  );
}

/** A round one. */
export function SpecialityIcon({ speciality }: { speciality: Pick<ServiceOffer, "id" | "picture"> }): ReactElement {
  return (
    <span className={classes.icon}>
      <ServicePicture service={speciality} width={50} height={50} mWidth={50} />
    </span>
  );
}

function hoursText(slot?: Persistent<WorkingHoursSlot>): string | undefined {
  // Minutes beyond 59 roll over into hours, so 480 becomes 08:00 on this arbitrary day.
  const timeOf = (minute: number): string => dayjs(new Date(2000, 0, 1, 0, minute)).format("HH:mm a");
  return (
    slot && `Opening hours: ${timeOf(slot.get("workingHourFromMins"))} to ${timeOf(slot.get("workingHourToMins"))}`
  );
}
