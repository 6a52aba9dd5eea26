import type { ConsultationAvailability } from "../../common/records/cases/ConsultationAvailability";
import type { ConsultationOption } from "../../common/records/cases/ConsultationOption";
import { isWebrtcSupported } from "../../common/utils/isWebrtcSupported";

/** Which ways of contact are open now, in the order in which they are offered. */
export type OfferedOptions = Record<ConsultationOption, boolean>;

/** As far as the service is concerned. */
export const openOptions = (service: ConsultationAvailability): OfferedOptions => ({
  call: service.callAvailable,
  videocall: service.videoAvailable,
  callBack: service.callbackAvailable,
  text: service.textAvailable,
  textBooking: service.chatAvailable,
  callBooking: service.bookingAvailable,
  videocallBooking: service.videoBookingAvailable,
});

/** Video takes a browser with camera and microphone as well; ask `surveyDevices` before. */
export function offeredOptions(service: ConsultationAvailability): OfferedOptions {
  const canVideo = isWebrtcSupported();
  const open = openOptions(service);
  return {
    ...open,
    videocall: open.videocall && canVideo,
    videocallBooking: open.videocallBooking && canVideo,
  };
}
