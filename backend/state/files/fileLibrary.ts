import dayjs from "dayjs";
import customParseFormat from "dayjs/plugin/customParseFormat.js";
import type { PatientFileRecord } from "../../../src/js/common/records/files/PatientFolderRecord";
import { formatNHSNumber } from "../../../src/js/common/utils/cases/formatNHSNumber";
import { dateOfBirthLabel } from "../../../src/js/common/utils/cases/patientDates";
import { fitsSearch } from "../../../src/js/common/utils/texts/searchText";
import { SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import { findsFolder, servicesOf, visibleFiles } from "../cases/caseAccess";
import { grouped } from "../figures/counting";
import { interactionsOf } from "../patients/interactions";
import { bareNumber } from "../patients/patientLookUp";
import { isSame, type Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Service } from "../services/services";
import type { Folder, StoredFile } from "./folders";

dayjs.extend(customParseFormat);

export type LibraryFile = { file: StoredFile; folder: Folder };

type Filters = Record<
  "keyword" | "from" | "to" | "consented" | "mimeTypes" | "hidden" | "filterConnection" | "sensitiveFlag",
  string
>;

type LibrarySearch = Filters & {
  /** The person's own files; else all of the practice's. */
  isOwn: boolean;
  practice?: Organisation;
  /** Of what this one has added, or asked about; whose id is empty when it is anybody. */
  clinicianId: string;
};

/** Every file that the person may see. */
export function searchFiles(state: State, person: Person, search: LibrarySearch): LibraryFile[] {
  const { isOwn, practice, clinicianId } = search;
  const isClinicians = ({ file, folder }: LibraryFile) =>
    [broughtBy({ file, folder }), state.cases.withFolder(folder)?.requester].some(
      (one) => String(one?.id) === clinicianId,
    );
  const files = filesOf(state, person).filter((entry) => {
    if (isOwn) return broughtBy(entry)?.id === person.id;
    const isPractices = !practice || isSame(entry.folder.patient.practice, practice);
    return isPractices && (!clinicianId || isClinicians(entry));
  });
  return select(files, search);
}

/** Those of a service's cases. With the id of a clinician, of what this one has answered, or added. */
export function searchServiceFiles(
  state: State,
  manager: Person,
  service: Service,
  clinicianId: string,
  filters: Filters,
): LibraryFile[] {
  const files = state.cases
    .list()
    .filter((each) => servicesOf(each).some(({ id }) => id === service.id))
    .flatMap(({ folder, specialist, exchange }) => {
      const answering = [specialist, ...exchange.reports.map(({ entry }) => entry.person)];
      return visibleFiles(state, manager, folder)
        .filter(
          ({ uploader }) => !clinicianId || [uploader, ...answering].some((one) => String(one?.id) === clinicianId),
        )
        .map((file) => ({ file, folder }));
    });
  return select(files, filters);
}

/** The latest first. */
const select = (files: LibraryFile[], filters: Filters): LibraryFile[] =>
  files.filter((entry) => fits(entry, filters)).sort((a, b) => b.file.record.dateCreated - a.file.record.dateCreated);

export function libraryFile(state: State, person: Person, id: string): LibraryFile | undefined {
  return filesOf(state, person).find(({ file }) => String(file.record.id) === id);
}

function filesOf(state: State, person: Person): LibraryFile[] {
  return state.folders
    .list()
    .filter((folder) => findsFolder(state, person, folder))
    .flatMap((folder) => visibleFiles(state, person, folder).map((file) => ({ file, folder })));
}

/** What patients send goes to whoever has asked for it. */
const broughtBy = ({ file, folder }: LibraryFile) => file.uploader ?? folder.interaction?.owner;

/** What patients have sent to this person, who has not opened it yet. */
export function countUnreadFiles(state: State, person: Person): number {
  const isUnread = ({ record, seenBy }: StoredFile) =>
    record.uploadFromPatient && !record.hidden && !seenBy.has(person.id);
  return interactionsOf(state, person).flatMap(({ folder }) => folder.files.filter(isUnread)).length;
}

/** They have seen what their library shows them. */
export function markAsSeen(state: State, person: Person, files: LibraryFile[]): void {
  const before = countUnreadFiles(state, person);
  for (const { file } of files) file.seenBy.add(person.id);
  if (countUnreadFiles(state, person) !== before) state.changed(person);
}

function fits({ file, folder }: LibraryFile, search: Filters): boolean {
  const { record, copiedTo } = file;
  const { fullName, details } = folder.patient;
  const keyword = search.keyword.trim();
  const born = dayjs(details.dateOfBirth).format(SHOWN_DATE);
  const isNamed = fitsSearch(keyword, fullName) || folder.patient.hasNumber(bareNumber(keyword)) || born === keyword;
  const [type = "", metadataKey] = search.mimeTypes.split("+");
  const from = dayjs(search.from, SHOWN_DATE, true);
  const to = dayjs(search.to, SHOWN_DATE, true);
  return (
    isNamed &&
    (!from.isValid() || record.dateCreated >= from.valueOf()) &&
    (!to.isValid() || record.dateCreated <= to.endOf("day").valueOf()) &&
    (!search.consented || String(record.consented === true) === search.consented) &&
    (record.contentType ?? "").startsWith(type) &&
    (!metadataKey || metadataKey in (record.metadata ?? {})) &&
    String(record.hidden === true) === (search.hidden || "false") &&
    (!search.filterConnection || copiedTo.has(search.filterConnection)) &&
    (!search.sensitiveFlag || String(record.sensitiveFlag === true) === search.sensitiveFlag)
  );
}

/** For whoever gets them by mail. */
export function textWithFiles(sender: Person, files: LibraryFile[]): string {
  const patients = [...grouped(files, ({ folder }) => folder.patient)].map(([patient, own]) => {
    const { fullName, details, nationalNumber } = patient;
    const names = own.map(({ file }) => file.upload.name).join(", ");
    return `${fullName}, born ${dateOfBirthLabel(details.dateOfBirth)}, NHS number ${nationalNumber}: ${names}`;
  });
  return [`${sender.fullname} sends you ${files.length} file(s):`, ...patients].join("\n");
}

export function describeLibraryFile({ file, folder }: LibraryFile): PatientFileRecord {
  const { record, uploader } = file;
  const { patient } = folder;
  const { nhsNumber, details, fullName } = patient;
  const dateOfBirth = dayjs(details.dateOfBirth).format(SHOWN_DATE);
  return {
    ...record,
    // Over all patients a file goes by its patient.
    name: `${fullName}, ${formatNHSNumber(nhsNumber)}`,
    date: dayjs(record.dateCreated).format("DD-MM-YYYY HH:mm"),
    patient: { nhsNumber, type: details.type },
    patientRecord: { id: patient.id, nhsNumber, fullName, type: details.type, dateOfBirth },
    uploader: uploader && { fullname: uploader.fullname },
  };
}
