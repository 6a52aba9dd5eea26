import type { NewCall } from "../../../common/records/NewCall";
import type { BookableSpecialist, BookedSlot, LiveChatOffer } from "../../../common/records/SpecialistBooking";
import { SimpleAction } from "../../../common/utils/buildActions";

type LiveChatOffers = { availableSpecialists: LiveChatOffer[] };

/** Booking a specialist, and starting a booked call when it is due. */
export const bookingHandlers = {
  ConsultByCallBooking: SimpleAction<BookableSpecialist[]>(),
  SetCallBooking: SimpleAction(),
  SetVideoCallBooking: SimpleAction(),
  SelectedBookingTime: SimpleAction<BookedSlot>(),
  BookingTextConsultation: SimpleAction<LiveChatOffers>(),
  SaveBookingTextConsultation: SimpleAction<LiveChatOffers>(),
  CompleteTextBookingConsultation: SimpleAction<BookedSlot>(),
  MakingBookingCall: SimpleAction<Partial<NewCall> & { nhsNumber: string }>(),
  BackToBookingCalls: SimpleAction(),
};
