import type { ConsultationAvailability } from "../../common/records/cases/ConsultationAvailability";
import type { ConsultationOption } from "../../common/records/cases/ConsultationOption";
import { isWebrtcSupported } from "../../common/utils/isWebrtcSupported";

/** Which ways of contact are open now, in the order in which they are offered. */
export type OfferedOptions = Record<ConsultationOption, boolean>;

/** Video takes a browser with camera and microphone as well; ask `surveyDevices` before. */
export function offeredOptions(service: ConsultationAvailability): OfferedOptions {
  const canVideo = isWebrtcSupported();
  return {
    call: service.callAvailable,
    videocall: service.videoAvailable && canVideo,
    callBack: service.callbackAvailable,
    text: service.textAvailable,
    textBooking: service.chatAvailable,
    callBooking: service.bookingAvailable,
    videocallBooking: service.videoBookingAvailable && canVideo,
  };
}
