import type { MapOf } from "immutable";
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
export type BookingAnswer = {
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

export function saveBooking(state: MapOf<DoctorState>, wish: BookingWish): Promise<BookingAnswer> {
  return http.post("/consultation/saveSpecialistBookingTimesInParticularDate", {
    ...wish,
    ...chosenIds(state),
    practiceId: state.getIn(["user", "currentPracticeId"]),
  });
}

export async function fetchBookedTimes(day: { specialistId: Id; date: string }): Promise<BookedTime[]> {
  const address = "/consultation/allSpecialistBookedTimesInParticularDate";
  return mustSucceed(await http.get<{ bookedTimes: BookedTime[] }>(address, day)).bookedTimes;
}

export async function isBookedByMe({ specialistId, date, from, to }: Slot & { specialistId: Id }): Promise<boolean> {
  const times = await fetchBookedTimes({ specialistId, date }).catch(() => []);
  return times.some(({ bookingFrom, bookingTo, myBooking }) => myBooking && bookingFrom === from && bookingTo === to);
}
