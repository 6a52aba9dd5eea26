/*
 * Renders the wizard step in which a provider, service, pathway and triage hub are picked.
 * SelectServiceStepTwo only keys ServiceChooser by the case's number; ServiceChooser takes its
 * dialogs' data and its choose functions from useServiceChoice, and the flags for what is shown
 * from newCall and navigator. Choices from the cards, the search, the hub list, the map and the
 * navigator run through that hook, which fetches the forms, asks what has to be asked and reports
 * the result through the callbacks in the props. ServicePage takes the provider list's place when
 * showSelector is falsy.
 */
import { Divider } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, useMemo } from "react";
import { UIActions } from "../../../../common/actions/UIActions";
import { ScreenHeading } from "../../../../common/components/frame/ScreenHeading";
import type { TriagehubEntry } from "../../../../common/components/TriagehubMap";
import { TriagehubMapModal } from "../../../../common/components/TriagehubMapModal";
import type { HospitalGroup, NewCall } from "../../../../common/records/cases/NewCall";
import type { PathwayOffer, ServiceOffer } from "../../../../common/records/services/ServiceOffer";
import { isAssistantDoctor } from "../../../../common/utils/session/assistants";
import type { SignedInUser } from "../../../../common/utils/session/currentOrganisation";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { type Persistent, persist } from "../../../../common/utils/store/persistent";
import { byName } from "../../../../common/utils/texts/byName";
import { cleanHtml } from "../../../../common/utils/texts/cleanHtml";
import { AssistantRecheckModal } from "../../../components/AssistantRecheckModal";
import { PathwayNavigator } from "../../../components/PathwayNavigator";
import { numberOf } from "../../../reducers/livecall/newCall";
import type { NavigatorState } from "../../../reducers/navigator";
import { isOpenForCases } from "../../../utils/serviceOffer";
import shared from "../livecall.module.css";
import { PrescreenFormModal } from "./PrescreenFormModal";
import { ProviderList } from "./ProviderList";
import classes from "./SelectServiceStepTwo.module.css";
import { ServiceCard } from "./ServiceCard";
import { ServiceSearch } from "./ServiceSearch";
import { TriageHubListModal } from "./TriageHubListModal";
import { type ChoiceCallbacks, useServiceChoice } from "./useServiceChoice";

export { canUseDEvedude, hasDEvedude, showWorkingHours } from "../../../utils/serviceOffer";
export { SpecialityIcon } from "../SpecialityIcon";

const { ShowAlert } = UIActions.Actions;

/**
 * The whole object is handed to useServiceChoice, which takes newCall and dispatch out of it and
 * uses the rest as its callbacks.
 */
type SelectServiceStepTwoProps = ChoiceCallbacks & {
  newCall: Persistent<NewCall>;
  navigator: MapOf<NavigatorState>;
  user: SignedInUser;
  busy: boolean;
  dispatch: Dispatch;
  onSelectedHospital: (provider: Persistent<HospitalGroup>) => void;
  onShowNavigator: (pathway: Persistent<PathwayOffer>) => void;
  /**
   * Called to close the map. The hook sets hubMap but has no way to clear it, so while this step
   * stays mounted the map leaves the screen only when showTriagehubMap turns falsy.
   */
  onHideTriagehubMap: () => void;
};

/** The wizard's second step: provider, service, pathway and triage hub. */
export function SelectServiceStepTwo(props: SelectServiceStepTwoProps): ReactElement {
  // What was said and opened for one patient is not for the next.
  return <ServiceChooser key={numberOf(props.newCall)} {...props} />;
}

/**
 * Another key makes React mount this anew, which drops the hook's hub list, map, open prescreen
 * form and kept answers. They survive each render that has the same case number.
 */
function ServiceChooser(props: SelectServiceStepTwoProps): ReactElement {
  const { newCall, navigator, user, busy, dispatch, onShowNavigator } = props;
  const { hubList, hubMap, prescreen, ...choice } = useServiceChoice(props);
  const patient = newCall.get("patient");
  // With showSelector set and no hospitals yet, only the heading is drawn.
  const hospitals = newCall.get("hospitals");

  /** A box of the map either stands for a triage hub or tells something. */
  function chooseOnMap({ hotspot: { type, triageHub, content } }: TriagehubEntry): void {
    // The choice below needs the service and pathway that hubMap holds, so without it a press does
    // nothing.
    if (!hubMap) return;
    // Both conditions count: a box of type TriageHub that carries no hub falls through to the
    // alert. A real hub joins the service and pathway of hubMap and goes to chooseAdvised, which
    // asks for neither a prescreen form nor a reason.
    if (type === "TriageHub" && triageHub) choice.chooseAdvised({ ...hubMap, triageHub });
    else dispatch(ShowAlert({ title: hubMap.pathway.name, message: cleanHtml(content ?? "") }));
  }

  // The heading's key changes with showSelector, so React makes a new heading instead of changing
  // the old one's text. The dialogs have separate conditions and may be open together. The
  // navigator needs hubList as well as its own flag, so closing the hub list takes the navigator
  // away, too.
  return (
    <div className={classes.step}>
      <ScreenHeading key={String(newCall.get("showSelector"))} level="h2" className={shared.stepTitle}>
        {newCall.get("showSelector") ? "Select a provider organisation" : "Select service and pathway"}
      </ScreenHeading>
      {newCall.get("showSelector") ? (
        hospitals && <ProviderList hospitals={hospitals} onSelectedHospital={props.onSelectedHospital} />
      ) : (
        <ServicePage
          provider={newCall.get("selectHospital")}
          isAssistant={isAssistantDoctor(user)}
          onFind={choice.chooseFound}
          onChoose={choice.chooseOnCard}
        />
      )}
      {hubList && (
        <TriageHubListModal
          choice={hubList}
          patient={patient}
          busy={busy}
          dispatch={dispatch}
          onChoose={(triageHub) => choice.chooseOnHubList({ ...hubList, triageHub })}
          onShowNavigator={() => onShowNavigator(persist(hubList.pathway))}
          onClose={choice.closeHubList}
        />
      )}
      {hubList && navigator.get("showNavigator") && (
        <PathwayNavigator
          dispatch={dispatch}
          navigator={navigator}
          pathway={hubList.pathway}
          onSelect={(triageHub) => choice.chooseAdvised({ ...hubList, triageHub })}
          onShowTriagehubMap={() => choice.offerHubs(hubList)}
        />
      )}
      {hubMap && navigator.get("showTriagehubMap") && (
        <TriagehubMapModal pathway={hubMap.pathway} close={props.onHideTriagehubMap} onSelect={chooseOnMap} />
      )}
      {newCall.get("showAssistantRecheckModal") && (
        <AssistantRecheckModal user={user} dispatch={dispatch} busy={busy} />
      )}
      {prescreen && <PrescreenFormModal prescreen={prescreen} patient={patient} />}
    </div>
  );
}

/**
 * The two handlers share a type but not a path: a found pathway with several hubs leads on to its
 * list or map, while a choice on a card goes on with exactly what was picked there.
 */
type ServicePageProps = {
  provider?: Persistent<HospitalGroup> | null;
  isAssistant: boolean;
  onFind: ChoiceHandler;
  onChoose: ChoiceHandler;
};

/**
 * Derived from the hook, so a change to its signature shows up here when compiling. chooseFound
 * takes the same Choice and therefore fits as well.
 */
type ChoiceHandler = ReturnType<typeof useServiceChoice>["chooseOnCard"];

/** Services that take cases now come first. */
function ServicePage({ provider, isAssistant, onFind, onChoose }: ServicePageProps): ReactElement {
  const offered = provider?.get("specialities");
  // toJS builds new objects, and the hook keeps its answers in a WeakMap keyed by service and
  // pathway objects. Without the memo each render would make copies to which no earlier answer
  // belongs. The sort works in place, but on the fresh array, so the store's collection is
  // untouched.
  const services = useMemo(() => ((offered?.toJS() ?? []) as ServiceOffer[]).sort(byName), [offered]);
  // filter also passes an index and the array; this lets only the service through.
  const isOpen = (service: ServiceOffer): boolean => isOpenForCases(service);
  // filter keeps the order, so both groups stay sorted as byName left them: with A closed and B
  // and C open, the cards read B, C, A. The search gets the list without this regrouping.
  return (
    <>
      <ServiceSearch services={services} isAssistant={isAssistant} onChoose={onFind} />
      <Divider plain>OR</Divider>
      {services.length === 0 && (
        <h3 className={classes.none}>
          You do not have access to any specialist services yet. <br />
          Please contact our service representatives for further information.
        </h3>
      )}
      <ul className={classes.services}>
        {[...services.filter(isOpen), ...services.filter((service) => !isOpen(service))].map((service) => (
          <ServiceCard key={service.id} service={service} isAssistant={isAssistant} onChoose={onChoose} />
        ))}
      </ul>
    </>
  );
}
