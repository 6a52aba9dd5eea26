import type { TieSettings } from "../../src/js/common/records/administration/HospitalTieMessageConfig";
import type { ErsPatientInfo } from "../../src/js/common/records/cases/ErsPatientInfo";
import type { ErsReferenceData } from "../../src/js/common/records/cases/ErsReferenceData";
import type { Id } from "../../src/js/common/records/people/UserRecord";
import type { ToCSettings } from "../../src/js/common/records/practices/PracticeToCIntegrationConfig";
import "./clock";
import { Confirmations } from "./administration/Confirmations";
import type { HospitalMessage } from "./administration/hospitalMessages/sending";
import { MeshQueue } from "./administration/meshQueue";
import { ReportJobs } from "./administration/reports/ReportJobs";
import { Bookings } from "./calls/bookings";
import { Telephone } from "./calls/telephone";
import { VideoRooms } from "./calls/VideoRooms";
import type { Case } from "./cases/Case";
import { Cases } from "./cases/cases";
import type { DeletionRequest } from "./cases/deletionRequests";
import { Dictations } from "./cases/dictations";
import { EReferrals } from "./cases/EReferrals";
import type { Attendance } from "./cases/unattendedCases";
import type { Dataset } from "./figures/datasets";
import { Downloads } from "./files/downloads";
import { Folders } from "./files/folders";
import { LinkedFiles } from "./files/LinkedFiles";
import { Journal } from "./journal";
import { Outbox } from "./outbox";
import type { CareRecord } from "./patients/careRecords";
import { Correspondence } from "./patients/correspondence";
import { Interactions } from "./patients/interactions";
import { NationalRegister } from "./patients/nationalRegister";
import { Patients } from "./patients/patients";
import { AccountLinks } from "./people/accountLinks";
import { Memberships } from "./people/memberships";
import { Organisations } from "./people/organisations";
import { People, type Person } from "./people/people";
import { PhonePins } from "./people/phonePins";
import { Sessions } from "./people/sessions";
import { UnknownNames } from "./people/UnknownNames";
import { Rota } from "./services/rota";
import { SignpostingVisits } from "./services/SignpostingVisits";
import { Services } from "./services/services";
import { Timelines } from "./services/timelines";
import { Topics } from "./topics";

/** Everything the back-end knows. It lives in memory and ends with the process. */
export class State {
  readonly journal = new Journal();
  readonly people = new People();
  readonly unknownNames = new UnknownNames();
  readonly services = new Services();
  readonly signposting = new SignpostingVisits();
  readonly organisations = new Organisations(this.services);
  readonly memberships = new Memberships(this.organisations);
  readonly sessions = new Sessions();
  readonly topics = new Topics(this.memberships);
  readonly outbox = new Outbox();
  readonly confirmations = new Confirmations(this.outbox);
  /** How hospitals' integration engines are reached, by the hospitals' ids. */
  readonly hospitalEngines = new Map<Id, TieSettings>();
  /** What is still to go there. */
  hospitalQueue: HospitalMessage[] = [];
  /** What is made and sent by the calendar. */
  readonly reportJobs = new ReportJobs();
  readonly phonePins = new PhonePins(this.outbox);
  readonly accountLinks = new AccountLinks(this.outbox);
  readonly meshQueue = new MeshQueue();
  /** How practices get their reports over MESH, by the practices' ids. */
  readonly tocSettings = new Map<number, ToCSettings>();
  /** Whether commissioning groups let their practices have them so, by the groups' ids. */
  readonly tocGroups = new Map<number, boolean>();
  /** How the reports go out that wait until a mailbox's owner has agreed: by the practices' ids, once for each case. */
  readonly tocWaiting = new Map<number, Map<Case, () => void>>();
  readonly register = new NationalRegister();
  readonly patients = new Patients();
  /** What practices share of their patients' records, by NHS number. */
  readonly careRecords = new Map<string, CareRecord>();
  readonly folders = new Folders();
  readonly downloads = new Downloads();
  readonly linkedFiles = new LinkedFiles();
  /** Tables of cases that managers have ordered, by the codes in their links. */
  readonly datasets = new Map<string, Dataset>();
  readonly cases = new Cases(this.folders, this.journal);
  readonly deletionRequests: DeletionRequest[] = [];
  readonly interactions = new Interactions(this.folders);
  readonly correspondence = new Correspondence();
  readonly dictations = new Dictations(this.topics);
  readonly telephone = new Telephone();
  readonly videoRooms = new VideoRooms((room, people) => {
    const present = people.flatMap((id) => this.people.withId(Number(id)) ?? []);
    this.cases.withId(Number(room))?.calls.meet(present);
  });
  readonly rota = new Rota();
  /** Specialists of other services whose rotas a service sees beside its own, by its id. */
  readonly followedRotas = new Map<number, Set<Person>>();
  /** Who is called before the others, by the ids of the services' roles. */
  readonly firstOnCall = new Timelines<Id, Person | undefined>();
  /** By the services' ids. */
  readonly callOrders = new Timelines<number, Person[]>();
  /** When somebody last looked who has come on call or left. */
  onCallFollowed = Date.now();
  readonly attendance: Attendance = new Map();
  readonly bookings = new Bookings();
  /** Of the e-Referral Service, by their keys. */
  readonly referrals = new Map<string, Omit<ErsPatientInfo, "success">>();
  readonly eReferrals = new EReferrals();
  /** What that one calls its specialties and clinic types, by the types of their codes. */
  readonly ersReferenceData = new Map<string, ErsReferenceData["concept"]>();
  /** For how many milliseconds a specialist can take a report back. */
  undoTime = 30_000;
  /** How many milliseconds it takes to try whether another system answers. */
  connectionTime = 2000;
  /** The latest terms of use; HTML. */
  terms = "";

  /** To be called after every change of what people see of themselves: their pages fetch it again. */
  changed(person: Person): void {
    person.version += 1;
    this.topics.push(person.id, { type: "settings" });
  }
}
