import dayjs from "dayjs";
import { ISO_DATE } from "../../src/js/common/utils/times/dates";
import type { State } from "../state/State";
import { goFirstOnCall } from "../state/services/firstOnCall";
import { goOnCall } from "../state/services/onCall";
import { SERVICES } from "./organisations";
import { demoPerson } from "./people";

const { dermatology, gastroenterology, paediatrics, respiratory } = SERVICES;

type Hours = [from: number, to: number][];

/** Who has planned to be on call, and can be booked, from when to when on each day; some of these hours touch. */
const ROTAS: { who: string; service: { id: number }; hours: Hours; firstDay?: number }[] = [
  {
    who: "specialist",
    service: dermatology,
    hours: [
      [9, 12],
      [12, 13],
      [14, 17],
    ],
  },
  // From tomorrow on, as whoever begins today may be rung today.
  { who: "colleague", service: dermatology, hours: [[13, 18]], firstDay: 1 },
  { who: "partner", service: paediatrics, hours: [[10, 12]] },
  { who: "oncall", service: gastroenterology, hours: [[7, 19]] },
  { who: "roving", service: gastroenterology, hours: [[19, 22]], firstDay: 1 },
  { who: "roving", service: respiratory, hours: [[8, 12]], firstDay: 1 },
];

/** Whenever the demonstration begins, there is somebody to ring. */
const ON_CALL = ["smartcard", "partner", "oncall", "joints"];

/** Dermatology is the service to try first, in the evening and after some days, too. */
const ALWAYS_ON_CALL = "specialist";

const FIRST_ON_CALL = ["smartcard", "oncall"];

const LAST_DAY = 20;

/** Three weeks of it, for the services that leave it to their specialists. */
export function addRota(state: State): void {
  const date = (offset: number) => dayjs().add(offset, "day").format(ISO_DATE);
  for (const { who, service, hours, firstDay = -3 } of ROTAS) {
    for (const [from, to] of hours) {
      const slot = {
        specialist: demoPerson(state, who),
        serviceId: service.id,
        dailyMinutesFrom: from * 60,
        dailyMinutesTo: to * 60,
      };
      const days = Array.from({ length: LAST_DAY - firstDay + 1 }, (_, index) => date(firstDay + index));
      state.rota.addSeries(days.map((day) => ({ ...slot, date: day })));
    }
  }
  for (const who of ON_CALL) goOnCall(demoPerson(state, who));
  goOnCall(demoPerson(state, ALWAYS_ON_CALL), dayjs().add(LAST_DAY, "day").endOf("day").valueOf());
  for (const who of FIRST_ON_CALL) goFirstOnCall(state, demoPerson(state, who));
}
