/*
 * Answers which organisations somebody belongs to, lets them choose the one to work for, and keeps
 * their favourites. What a request names is looked up among the memberships of the signed-in
 * person, and a missing one is refused; the logos are the exception and are found by the
 * practice's number alone. Practices and services are numbered separately, so a number identifies
 * an organisation only together with its kind. Changes to favourites are stored on the person, the
 * present choice of organisation in the session.
 */
import type { FastifyInstance } from "fastify";
import type { OrganisationLists } from "../../../src/js/common/records/people/OrganisationLists";
import type { UserEntry } from "../../../src/js/common/records/people/UserEntry";
import type { OrganisationEntry } from "../../../src/js/common/records/people/UserRecord";
import { fitsSearch } from "../../../src/js/common/utils/texts/searchText";
import { texts } from "../../fields";
import { isSame, type OrganisationKey } from "../../state/people/organisations";
import type { Person } from "../../state/people/people";
import { type RolePage, workFor } from "../../state/people/rolePages";
import { userEntry } from "../../state/people/userEntry";
import { organisationChoice, organisationLists, shownRoles } from "../../state/people/userRecord";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { sendFile } from "../../uploads";

/** More are found by name, or all on request. */
const LISTED = 10;

export function organisationRoutes(app: FastifyInstance, state: State): void {
  app.get("/user/userOrganisation", ({ session }) => organisationChoice(state, session.person));

  app.get("/user/organisations", ({ session, query }): OrganisationLists => {
    const { keywords, ccgs, showAll } = texts(query, "keywords", "ccgs", "showAll");
    const keyword = keywords.trim();
    const groups = ccgs ? ccgs.split(",") : [];
    // An entry has to match the keyword and, if groups are asked for, belong to at least one of
    // them. Its groups may be plain names or objects with a name, so both forms are compared by
    // name.
    const fits = ({ name, hospitalName, ccgs: own = [] }: OrganisationEntry) =>
      fitsSearch(keyword, name, hospitalName) &&
      (groups.length === 0 || own.some((group) => groups.includes(typeof group === "string" ? group : group.name)));
    // slice with an undefined end keeps everything. Of 12 entries, 10 are returned without a
    // keyword and all that match with one.
    const select = (entries: OrganisationEntry[]) =>
      entries.filter(fits).slice(0, keyword || showAll === "true" ? undefined : LISTED);

    // The groups in managingCcgs are filtered by name alone: neither the limit nor the chosen
    // groups apply to them.
    const { managingPractices, managingServices, managingCcgs } = organisationLists(state, session.person);
    return {
      managingPractices: select(managingPractices),
      managingServices: select(managingServices),
      managingCcgs: managingCcgs.filter(({ name }) => fitsSearch(keyword, name)),
    };
  });

  /** For whom an assistant can write cases. */
  app.get("/api/admin/doctors/assistant", ({ session, query }): { items: UserEntry[] } => {
    const { keyword, practiceId } = texts(query, "keyword", "practiceId");
    const practice = state.memberships.find(session.person, { kind: "practice", id: Number(practiceId) })?.organisation;
    if (!practice) throw new Refusal(403, "You do not work for this practice.");
    // Being a doctor counts only by the roles held in this very practice, not by those held
    // elsewhere.
    const clinicians = state.memberships
      .members(practice)
      .filter((person) => state.memberships.find(person, practice)?.roles.isDoctor)
      .filter(({ fullname, username }) => fitsSearch(keyword, fullname, username));
    const practices = [{ id: practice.id, name: practice.name }];
    // The practices come after the spread and so replace any in the entry: the assistant sees only
    // the practice asked about.
    return {
      items: clinicians.map((person) => ({ ...userEntry(person), practices })),
    };
  });

  app.get("/api/admin/practices/:id/logos/:pictureId", ({ params }, reply) => {
    const { id, pictureId } = texts(params, "id", "pictureId");
    const { logo } = state.organisations.find({ kind: "practice", id: Number(id) }) ?? {};
    // The picture's number must be that of the present logo, so the address of a replaced one
    // stops working. The second test is needed too, because a missing logo would turn into the
    // text "undefined", which an address could contain.
    if (String(logo?.id) !== pictureId || !logo) throw new Refusal(404, "The practice has no such logo.");
    return sendFile(reply, logo);
  });

  /** As its cases bear it. */
  app.get("/consultation/practiceLogo/:id", ({ params }, reply) => {
    // An unknown practice gives an empty object here, so it ends in the same 404 as a practice
    // without a logo.
    const { logo } = state.organisations.find({ kind: "practice", id: Number(texts(params, "id").id) }) ?? {};
    if (!logo) throw new Refusal(404, "The practice has no logo.");
    return sendFile(reply, logo);
  });

  app.post("/user/organisationDetails", ({ session, body }) => {
    const { type, id } = texts(body, "type", "id");
    // Both kind and number must match, since a practice and a service may share a number.
    const membership = state.memberships
      .of(session.person)
      .find(({ organisation }) => organisation.kind === type && organisation.id === Number(id));
    if (!membership) throw new Refusal(403, "You do not work for this organisation.");
    return { id: membership.organisation.id, ...shownRoles(membership.roles) };
  });

  app.post("/user/:id/favourites", ({ session: { person }, params, body }) => {
    const marked = ownOrganisation(person, params, body);
    // Taken out first and then added at the end, so marking twice leaves no duplicate: with A and
    // B marked, marking A again gives B, A.
    person.favouriteOrganisations = [...favouritesWithout(person, marked), marked];
    state.changed(person);
    return { success: true };
  });

  app.delete("/user/:id/favourites", ({ session: { person }, params, query }) => {
    // The kind is read from the query here, whereas marking a favourite sends it in the body.
    person.favouriteOrganisations = favouritesWithout(person, ownOrganisation(person, params, query));
    state.changed(person);
    return { success: true };
  });

  /** The path has its id, which is unique among its kind alone: the fields tell that, where they must. */
  function ownOrganisation(person: Person, params: unknown, fields: unknown): OrganisationKey {
    const { id } = texts(params, "id");
    const { type } = texts(fields, "type");
    // Takes two matches to tell the cases apart: none is a refusal, one is the answer, two are
    // ambiguous. Somebody in both practice 6 and service 6 gets a 400 unless the type is given.
    const [found, another] = state.memberships
      .of(person)
      .map(({ organisation }) => organisation)
      .filter((each) => String(each.id) === id && (!type || each.kind === type));
    if (!found) throw new Refusal(403, "You do not work for this organisation.");
    if (another) throw new Refusal(400, "You work for several organisations with this number.");
    return { kind: found.kind, id: found.id };
  }

  // The four routes differ only in their address, the field that carries the number, and the page
  // whose choice is set.
  for (const [url, field, page] of [
    ["/user/setCurrentPractice", "practiceId", "doctor"],
    ["/user/setCurrentManagingPractice", "practiceId", "practices"],
    ["/user/setCurrentManagingService", "departmentId", "specialist"],
    ["/user/setCurrentService", "departmentId", "specialist"],
  ] satisfies [string, string, RolePage][]) {
    app.post(url, ({ session, body }) => {
      workFor(state, session, page, Number(texts(body, field)[field]));
      return { success: true };
    });
  }

  app.post("/user/resetCurrentPractice", ({ session }) => {
    // Cleared before workFor is called without a number, so that the earlier choice is no longer
    // there when it runs.
    session.current.currentPracticeId = undefined;
    workFor(state, session, "doctor");
    return { success: true };
  });

  app.post("/user/isOrganisationEmail", ({ session, body }) => {
    const { email } = texts(body, "email");
    const isOwn = state.memberships.isOwnAddress(session.person, email);
    if (!isOwn) throw new Refusal(404, "This address belongs to nobody in your organisations.");
    return { success: true };
  });
}

/**
 * Returns a new list and leaves the person's own as it is, so the caller has to assign the result
 * and report the change.
 */
const favouritesWithout = ({ favouriteOrganisations }: Person, organisation: OrganisationKey): OrganisationKey[] =>
  favouriteOrganisations.filter((each) => !isSame(each, organisation));
