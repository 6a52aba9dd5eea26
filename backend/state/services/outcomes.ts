/*
 * Reads the outcomes that arrive with a service's settings and turns them into the definitions to
 * be stored. outcomesIn gives the request its shape, and defineOutcomes then matches each entry
 * with the former outcome of the same id, so that its id, icon and redirect can carry over. Forms
 * and redirects are looked up among the service's own, and the request supplies only their ids.
 * The result holds just the outcomes given, so one left out of the request is not in it.
 */
import type { OutcomeDefinition } from "../../../src/js/common/records/cases/OutcomeDefinition";
import type { ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import { anyId, filledText, isOn, listOf, optionalText, recordOf, text } from "../../readers";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { redirectTo } from "./intermediateServices";
import { inList } from "./ownLists";
import { pictureIn } from "./ServicePictures";
import type { Service } from "./services";

const MAX_NAME = 170;

const outcomeIn = recordOf({
  id: anyId,
  name: filledText,
  erocCategory: optionalText,
  effectiveDate: optionalText,
  form: recordOf({ id: anyId }),
  icon: text,
  mailbox: optionalText,
  isErs: isOn,
  ersServiceLink: recordOf({ id: anyId }),
  thisReplyable: isOn,
  hidden: isOn,
  commentable: isOn,
  fieldOptional: isOn,
  promptForDate: isOn,
  dateLabel: text,
  intermediateOutcome: recordOf({ serviceId: anyId }),
});

/** For its report; without one that is written on the form of the service. */
export const formForOutcome = (
  { forms }: Pick<ServiceRecord, "forms">,
  outcome: Pick<OutcomeDefinition, "form"> | undefined,
): ReferralForm | undefined => inList(forms, outcome?.form?.id)[0];

/** As the settings of a service bring them. */
export const outcomesIn = listOf(outcomeIn);

/** Where its cases go on to has a request of its own, once an outcome is saved. */
export function defineOutcomes(
  { services }: State,
  service: Service,
  given: ReturnType<typeof outcomesIn>,
): OutcomeDefinition[] {
  return given.map(({ form, icon, ersServiceLink, intermediateOutcome, ...outcome }) => {
    if (outcome.name.length > MAX_NAME) throw new Refusal(400, "The name of an outcome is too long.");
    // An id is kept only if the service has that outcome already; any other id from the request is
    // replaced by a new one.
    const [former] = inList(service.specialistOutcomes, outcome.id);
    const id = former?.id ?? services.newId();
    // The name is taken from the service's own form, and an id that matches none leaves the
    // outcome without a form.
    const [own] = inList(service.forms, form.id);
    // An icon has three cases: a data: text is a new picture and gets stored, any other text keeps
    // the former icon, and an empty one removes it. The intermediate service in the request counts
    // for a new outcome only; an existing one keeps its redirect, which redirectOutcome changes.
    return {
      ...outcome,
      id,
      form: own && { id: own.id, name: own.name },
      icon: icon?.startsWith("data:") ? storeIcon(id, icon) : icon && former?.icon,
      ersServiceLink: { id: ersServiceLink.id ?? null },
      redirectService: former ? former.redirectService : redirectTo(services, service, intermediateOutcome.serviceId),
    };
  });

  // The picture is filed under the outcome's id, which is why that id has to be settled first.
  // What the outcome keeps as its icon is the file id, new with each upload.
  function storeIcon(outcomeId: Id, icon: string): string {
    const fileId = String(services.newId());
    services.pictures.save("outcome", outcomeId, fileId, pictureIn(icon));
    return fileId;
  }
}
