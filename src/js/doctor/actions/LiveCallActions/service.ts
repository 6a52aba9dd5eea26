import type { ConsultationAvailability } from "../../../common/records/ConsultationAvailability";
import type { ConsultationOption } from "../../../common/records/ConsultationOption";
import type { HospitalGroup, ServiceChoice } from "../../../common/records/NewCall";
import type { PdsPatient } from "../../../common/records/PdsPatient";
import type { ReferralForm } from "../../../common/records/ReferralForm";
import type { PathwayOffer, ServiceOffer } from "../../../common/records/ServiceOffer";
import type { Id } from "../../../common/records/UserRecord";
import { SimpleAction } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";

/** The services that are open to a patient. */
type OpenServices = {
  specialities: ServiceOffer[];
  showPatientConsent?: boolean;
  requiresSummaryMailbox?: boolean;
  patient?: PdsPatient;
};

type ServiceForms = {
  inputForm?: ReferralForm | null;
  prescreenForm?: ReferralForm | null;
  signpostOutcomeId?: Id | null;
};

/** The service, pathway and triage hub, and how to reach them. */
export const serviceHandlers = {
  FetchedSpecialities: SimpleAction<OpenServices>(),
  FetchedHospitalSpecialities: SimpleAction<OpenServices & { noChangeStep?: boolean }>(),
  FetchedHospitals: SimpleAction(),
  SelectedHospital: SimpleAction<Persistent<HospitalGroup>>(),
  SwitchHospitalChoose: SimpleAction<boolean>(),
  SelectSpeciality: SimpleAction(),
  SelectSpecialityMode: SimpleAction<0 | 1>(),
  SelectedSpeciality: SimpleAction<ServiceChoice>(),
  SelectedSpecialityStraightForMail: SimpleAction<ServiceChoice>(),
  FetchedSpecialityForm: SimpleAction<ServiceForms>(),

  ShowNavigator: SimpleAction<Persistent<PathwayOffer>>(),
  HideNavigator: SimpleAction(),
  ShowTriagehubMap: SimpleAction<Persistent<PathwayOffer>>(),
  HideTriagehubMap: SimpleAction(),

  UpdateAvailability: SimpleAction<ConsultationAvailability>(),
  PromptForConsultationOption: SimpleAction<ConsultationAvailability>(),
  PreSelectConsultationOption: SimpleAction<ConsultationOption>(),
  SelectConsultationOption: SimpleAction<ConsultationOption>(),
  UpdateReasonOfCall: SimpleAction<string>(),
};
