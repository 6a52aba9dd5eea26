/*
 * Renders the third step as one of three screens: the report's destination, the contact options,
 * or a reason why there are none. Flags on the case choose the screen, and choices leave as
 * actions or through the callback, so the next screen comes from the changed state. Sorting the
 * options is left to sortOptions; what is added here is the meaning of a click and the wording
 * around it.
 */
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { useWebrtcSupport } from "../../../../common/components/calls/useWebrtcSupport";
import { CustomTooltip } from "../../../../common/components/controls/CustomTooltip";
import { Html } from "../../../../common/components/controls/Html";
import { MaterialIcon } from "../../../../common/components/controls/MaterialIcon";
import { ScreenHeading } from "../../../../common/components/frame/ScreenHeading";
import type { StoreProps } from "../../../../common/immutable-store";
import type { ConsultationOption } from "../../../../common/records/cases/ConsultationOption";
import type { NewCall } from "../../../../common/records/cases/NewCall";
import type { ServiceOffer } from "../../../../common/records/services/ServiceOffer";
import { isSameId } from "../../../../common/reducers/caseRows";
import type { UserState } from "../../../../common/reducers/user";
import { openLinkOutside } from "../../../../common/utils/pages/openLinkOutside";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../../common/utils/store/persistent";
import { cleanHtml } from "../../../../common/utils/texts/cleanHtml";
import { dateAndMinute, getWorkingTime, isNonWorkingDay } from "../../../../common/utils/times/workingTime";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import { AssistantRecheckModal } from "../../../components/AssistantRecheckModal";
import type { DoctorState } from "../../../store";
import { chosenService } from "../../../utils/chosenService";
import classes from "../livecall.module.css";
import { ReportDestinationForm } from "../ReportDestinationForm";
import { ContactOptionTile } from "./ContactOptionTile";
import { type OfferedOption, sortOptions } from "./contactOptions";

type ChooseContactOptionStepThreeProps = {
  newCall: Persistent<NewCall>;
  store: StoreProps<DoctorState>["store"];
  user: MapOf<UserState>;
  dispatch: Dispatch;
  onPreSelectConsultationOption: (option: ConsultationOption) => void;
};

/** The wizard's third step: how to reach the service, and then where its report goes. */
export function ChooseContactOptionStepThree(props: ChooseContactOptionStepThreeProps): ReactElement {
  const { newCall, store, user, dispatch } = props;
  const { UpdateSummaryMailboxWithSelectOption } = LiveCallActions.Actions;
  // Undefined when no service is found, which is why the uses below allow for its absence.
  const service = plain<ServiceOffer>(chosenService(newCall));
  const canVideo = useWebrtcSupport();
  // Only the flag is needed here. ContactOptions sorts again with the same arguments, so the two
  // cannot disagree.
  const { isAnythingOffered } = sortOptions(newCall, canVideo);

  // The destination comes first in the choice, so it replaces the options as soon as
  // requiresSummaryMailbox is set. Its heading has a key because React would otherwise keep the
  // options' heading in place and merely change its text, and nothing the heading does on mounting
  // would run again.
  return (
    <div className={classes.step4}>
      {newCall.get("showAssistantRecheckModal") && (
        <AssistantRecheckModal user={user} dispatch={dispatch} busy={store.get("ui").get("busy")} />
      )}
      {newCall.get("requiresSummaryMailbox") ? (
        <>
          <ScreenHeading key="destination" level="h2" className={classes.stepTitle}>
            Select where the completed specialist report should be sent
          </ScreenHeading>
          <ReportDestinationForm
            patient={newCall.get("patient")}
            service={service}
            isExternalHospital={service?.isExternalHospital}
            externalHospitalEmail={service?.externalHospitalEmail}
            newCall={newCall}
            user={user}
            store={store}
            dispatch={dispatch}
            onSelect={(choice) => dispatch(UpdateSummaryMailboxWithSelectOption(choice))}
          />
        </>
      ) : isAnythingOffered ? (
        <>
          <ScreenHeading level="h2" className={classes.stepTitle}>
            Choose contact option
          </ScreenHeading>
          <ContactOptions {...props} canVideo={canVideo} />
        </>
      ) : (
        <>
          <ScreenHeading level="h2" className="visually-hidden">
            Choose contact option
          </ScreenHeading>
          <NothingOffered newCall={newCall} service={service} />
        </>
      )}
    </div>
  );
}

type ContactOptionsProps = ChooseContactOptionStepThreeProps & { canVideo: boolean };

/**
 * Shows two lists, and leaves out the second when it would be empty. Its tiles get no onChoose, so
 * they are marked disabled and a click on them does nothing.
 */
function ContactOptions({
  newCall,
  canVideo,
  dispatch,
  onPreSelectConsultationOption,
}: ContactOptionsProps): ReactElement {
  const { offered, others } = sortOptions(newCall, canVideo);
  // A full call must not be preselected as a normal one, so it sends PreSelectBusyCall instead.
  // The click does get here, although the tile is marked disabled: aria-disabled only informs
  // assistive technology and does not block the button.
  const choose = ({ key, isFull }: OfferedOption): void => {
    if (isFull) dispatch(LiveCallActions.Actions.PreSelectBusyCall());
    else onPreSelectConsultationOption(key);
  };
  return (
    <>
      <ul className={classes.options}>
        {offered.map((option) => (
          <ContactOptionTile
            key={option.key}
            option={option}
            onChoose={() => choose(option)}
            note={option.isFull && <QueueNote newCall={newCall} />}
          />
        ))}
      </ul>
      {others.length > 0 && (
        <ul className={classes.options} aria-label="Not available now">
          {others.map((option) => (
            <ContactOptionTile key={option.key} option={option} />
          ))}
        </ul>
      )}
    </>
  );
}

/** How long it takes until somebody is free. */
function QueueNote({ newCall }: { newCall: Persistent<NewCall> }): ReactElement {
  // The names are looked up from service to pathway to triage hub by the ids on the case. A miss
  // at any level leads to the fallback word instead of an error.
  const service = plain<ServiceOffer>(chosenService(newCall));
  const pathway = service?.pathways?.find(({ id }) => isSameId(id, newCall.get("pathwayId")));
  const triageHub = pathway?.triageHubs?.find(({ id }) => isSameId(id, newCall.get("triageHubId")));
  // Only the hub's first role is named: "Consultants" gives "All consultants are currently talking
  // with other doctors".
  const role = triageHub?.roles?.[0]?.name ?? "specialist";
  const note = (
    <>
      All {role.toLowerCase()} are currently talking with other doctors. Average wait time from this point is less than{" "}
      {newCall.get("averageCallTime")} minutes.
      <br />
      <b>You will be able to make a call once someone is available. Please wait.</b>
    </>
  );
  // The button has no click action. It is there to take the focus, so that the note also opens
  // from the keyboard, and its label stands in for an icon that has no text.
  return (
    <CustomTooltip title={note} trigger={["hover", "focus"]}>
      <button type="button" className={classes.superscript} aria-label="Why calls are not possible now">
        <MaterialIcon name="error_outline" />
      </button>
    </CustomTooltip>
  );
}

type NothingOfferedProps = { newCall: Persistent<NewCall>; service?: ServiceOffer };

/**
 * Tries the reasons from the most specific to the most general: the service's own signposting,
 * then a day off, then today's hours. The first that applies is the only one shown.
 */
function NothingOffered({ newCall, service }: NothingOfferedProps): ReactElement {
  const signposting = newCall.get("signposting");
  // Both the switch and a text are needed; a switch without text falls through to the reasons
  // below. The text is HTML, so it passes through cleanHtml before it is rendered, and clicks in
  // it go to openLinkOutside.
  if (newCall.get("enableSignposting") && signposting) {
    return <Html className={classes.signposting} message={cleanHtml(signposting)} onClick={openLinkOutside} />;
  }
  if (isNonWorkingDay(service?.nonWorkingDays)) {
    return (
      <p className={classes.nothingOffered}>
        This service is not taking calls today. Please use an asynchronous pathway instead.
      </p>
    );
  }
  // Lower case because the hours continue a sentence. Without a service, or with an empty result,
  // the sentence ends in "closed today".
  const hours = service && getWorkingTime(service, null, dateAndMinute().date).toLowerCase();
  return (
    <p className={classes.nothingOffered}>
      No specialists are available at present. This service is {hours || "closed today"}.
    </p>
  );
}
