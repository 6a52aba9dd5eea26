/*
 * Lists the specialists who can answer a Live Chat, each with the next time on offer, and hands
 * the selected offer to the owner. The offers come from bookingTextDetails in the new call and may
 * be replaced while the step is open, so the specialist searched for is checked against them at
 * every render.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { MaterialIcon } from "../../common/components/controls/MaterialIcon";
import { ScreenHeading } from "../../common/components/frame/ScreenHeading";
import type { BookedSlot, LiveChatOffer } from "../../common/records/calls/SpecialistBooking";
import type { NewCall } from "../../common/records/cases/NewCall";
import type { Id } from "../../common/records/people/UserRecord";
import type { Persistent } from "../../common/utils/store/persistent";
import livecall from "../newVersion/component/livecall.module.css";
import { SpecialistSearch } from "./calls/SpecialistSearch";
import { DoctorAvailableCard } from "./DoctorAvailableCard";
import classes from "./VornalixTextBookingStep.module.css";

type VornalixTextBookingStepProps = {
  newCall: Persistent<NewCall>;
  onBack: () => void;
  /**
   * Gets the offer selected on a card; this step itself stores and sends nothing.
   */
  onSubmitBookingTextConsultation: (offer: BookedSlot) => void;
};

/** The wizard's ninth step: who is to answer a Live Chat. */
export function VornalixTextBookingStep(props: VornalixTextBookingStepProps): ReactElement {
  const { newCall, onBack, onSubmitBookingTextConsultation } = props;
  // Kept even when that specialist drops out of the offers, so the filter applies again if they
  // come back.
  const [chosen, setChosen] = useState<Id | null>(null);
  // Details that are not there yet give an empty list, which shows the text pointing to Mail.
  const offers = (newCall.getIn(["bookingTextDetails", "availableSpecialists"])?.toJS() ?? []) as LiveChatOffer[];
  // Whoever was searched for may have no time left in newer offers.
  const isOffered = offers.some(({ specialist }) => specialist.id === chosen);
  // Without a valid choice all offers are shown. If 8 was chosen and newer offers hold only 9 and
  // 10, isOffered is false: both appear, and the search is given null instead of 8.
  const shown = offers.filter(({ specialist }) => !isOffered || specialist.id === chosen);

  // The items are keyed by the specialist's id, which relies on one offer for each specialist.
  return (
    <div className={livecall.caseStep}>
      <ScreenHeading level="h2" className={livecall.caseStepHeading}>
        <MaterialIcon name="question_answer" />
        Live Chat
      </ScreenHeading>
      <section className={livecall.optionCard}>
        {offers.length > 0 ? (
          <>
            <p>
              Please select a specialist below to answer your query. Your query will be answered at the next available
              time shown.
            </p>
            <SpecialistSearch
              specialists={shown.map(({ specialist }) => ({ id: specialist.id, name: specialist.fullname }))}
              chosen={isOffered ? chosen : null}
              placeholder="Name of specialists..."
              onChoose={setChosen}
            />
            <ul className={classes.offers}>
              {shown.map((offer) => (
                <li key={offer.specialist.id}>
                  <DoctorAvailableCard {...offer} type="TEXT" onSelect={onSubmitBookingTextConsultation} />
                </li>
              ))}
            </ul>
          </>
        ) : (
          <p>
            No specialists are available for bookings at the moment. Please select Vornalix<sup>Mail</sup> to send to
            any specialists.
          </p>
        )}
      </section>
      <Button size="large" icon={<MaterialIcon name="chevron_left" />} onClick={onBack}>
        Back
      </Button>
    </div>
  );
}
