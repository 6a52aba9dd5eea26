import { AccountLinks } from "./accountLinks";
import { Bookings } from "./bookings";
import { Cases } from "./cases";
import { Folders } from "./folders";
import { MeshQueue } from "./meshQueue";
import { NationalRegister } from "./nationalRegister";
import { Organisations } from "./organisations";
import { Outbox } from "./outbox";
import { Patients } from "./patients";
import { People, type Person } from "./people";
import { PhonePins } from "./phonePins";
import { Services } from "./services";
import { Sessions } from "./sessions";
import { Topics } from "./topics";

/** Everything the back-end knows. It lives in memory and ends with the process. */
export class State {
  readonly people = new People();
  readonly organisations = new Organisations();
  readonly services = new Services();
  readonly sessions = new Sessions();
  readonly topics = new Topics();
  readonly outbox = new Outbox();
  readonly phonePins = new PhonePins(this.outbox);
  readonly accountLinks = new AccountLinks(this.outbox);
  readonly meshQueue = new MeshQueue();
  readonly register = new NationalRegister();
  readonly patients = new Patients();
  readonly folders = new Folders();
  readonly cases = new Cases(this.folders);
  readonly bookings = new Bookings();
  /** The latest terms of use; HTML. */
  terms = "";

  /** To be called after every change of what people see of themselves: their pages fetch it again. */
  changed(person: Person): void {
    person.version += 1;
    this.topics.push(person.id, { type: "settings" });
  }
}
