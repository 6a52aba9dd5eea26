/*
 * Lets the doctor choose a specialist and a time for a call or a video call. The specialists come
 * from the new call in the store; the search narrows them to one, and the list below does the
 * booking through the callbacks it is handed. The only state kept here is the specialist searched
 * for.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { MaterialIcon } from "../../common/components/controls/MaterialIcon";
import { ScreenHeading } from "../../common/components/frame/ScreenHeading";
import type { FavouriteCallbacks } from "../../common/components/PersonProfile";
import type { BookableSpecialist } from "../../common/records/calls/SpecialistBooking";
import type { NewCall } from "../../common/records/cases/NewCall";
import type { Id } from "../../common/records/people/UserRecord";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";
import livecall from "../newVersion/component/livecall.module.css";
import { AvailableSpecialistsForBooking, type SlotBookingCallbacks } from "./AvailableSpecialistsForBooking";
import { SpecialistSearch } from "./calls/SpecialistSearch";

/**
 * Everything except newCall and onBack is passed on untouched to AvailableSpecialistsForBooking,
 * so a callback added to SlotBookingCallbacks needs no change here.
 */
type VornalixBookingStepProps = SlotBookingCallbacks &
  FavouriteCallbacks & {
    newCall: Persistent<NewCall>;
    dispatch: Dispatch;
    onBack: () => void;
  };

/** The wizard's seventh step: with whom and when the call is to be. */
export function VornalixBookingStep({ newCall, onBack, ...booking }: VornalixBookingStepProps): ReactElement {
  // null stands for no choice and shows all specialists; an id leaves only the one who has it.
  const [chosen, setChosen] = useState<Id | null>(null);
  // Any type other than VIDEO is worded as an ordinary call.
  const isVideoBooking = newCall.get("type") === "VIDEO";
  // Missing and empty lists end up the same, as an empty array, and bring the apology instead of
  // the search.
  const specialists = (newCall.get("availableSpecialists")?.toJS() ?? []) as BookableSpecialist[];

  return (
    <div className={livecall.caseStep}>
      <ScreenHeading level="h2" className={livecall.caseStepHeading}>
        <MaterialIcon name={isVideoBooking ? "video_call" : "date_range"} />
        {isVideoBooking ? "Video Call Booking" : "Call Booking"}
      </ScreenHeading>
      <section className={livecall.optionCard}>
        {specialists.length > 0 ? (
          <>
            <p>Choose a specialist and time to {isVideoBooking && "video"} call</p>
            <SpecialistSearch
              specialists={specialists.map(({ id, fullName }) => ({ id, name: fullName }))}
              chosen={chosen}
              placeholder="search for specialist by name..."
              onChoose={setChosen}
            />
            <AvailableSpecialistsForBooking
              {...booking}
              isVideoBooking={isVideoBooking}
              specialists={specialists.filter(({ id }) => chosen === null || id === chosen)}
            />
          </>
        ) : (
          <p>Sorry, there no specialists available for bookings at the moment.</p>
        )}
      </section>
      <Button size="large" icon={<MaterialIcon name="chevron_left" />} onClick={onBack}>
        Back
      </Button>
    </div>
  );
}
