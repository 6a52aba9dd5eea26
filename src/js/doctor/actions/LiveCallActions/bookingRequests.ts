import type { MapOf } from "immutable";
import { ifLost, pastFailure } from "../../../common/actions/pastFailure";
import type { BookedTime, Slot } from "../../../common/records/calls/SpecialistBooking";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { mustSucceed } from "../../../common/utils/server/mustSucceed";
import type { DoctorState } from "../../store";

type BookingWish = Slot & {
  type: "CALL" | "VIDEO" | "TEXT";
  specialistId: Id;
  nhsNumber: string | null | undefined;
  /** The case that waits for its time; a Live Chat is written afterwards. */
  id?: Id;
};

/** Without success somebody else was faster, or the referrer is booked elsewhere at that time. */
type BookingAnswer = {
  success: boolean;
  consultationBooking: { id: Id; consultation?: CaseRecord };
};

/** Whose specialists can be booked for the case being built. */
export function chosenIds(state: MapOf<DoctorState>) {
  const newCall = state.getIn(["livecall", "newCall"]);
  return {
    specialityId: newCall.get("specialityId"),
    pathwayId: newCall.get("pathwayId"),
    triageHubId: newCall.get("triageHubId"),
  };
}

/** The answer may be lost although the time is taken, and it can't be taken twice: then nobody names the booking. */
export async function saveBooking(state: MapOf<DoctorState>, wish: BookingWish): Promise<Partial<BookingAnswer>> {
  const address = "/consultation/saveSpecialistBookingTimesInParticularDate";
  const practiceId = state.getIn(["user", "currentPracticeId"]);
  const send = async (): Promise<{ answer: Partial<BookingAnswer> }> => ({
    answer: await http.post<BookingAnswer>(address, { ...wish, ...chosenIds(state), practiceId }),
  });
  const look = async (error: unknown) => {
    const answer = await ifLost(() => isBookedByMe(wish))(error);
    return answer && { answer };
  };
  return (await pastFailure(send, look)).answer;
}

export async function fetchBookedTimes(day: { specialistId: Id; date: string }): Promise<BookedTime[]> {
  const address = "/consultation/allSpecialistBookedTimesInParticularDate";
  return mustSucceed(await http.get<{ bookedTimes: BookedTime[] }>(address, day)).bookedTimes;
}

async function isBookedByMe({ specialistId, date, from, to }: BookingWish): Promise<boolean> {
  const times = await fetchBookedTimes({ specialistId, date });
  return times.some(({ bookingFrom, bookingTo, myBooking }) => myBooking && bookingFrom === from && bookingTo === to);
}
