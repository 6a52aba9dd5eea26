/*
 * Puts together the Fastify server: parsers and hooks first, then the routes, which get the shared
 * `state` where they need it. A request meets onRequest hooks before its body is parsed and
 * preValidation hooks after it, so a route finds an object in `request.body`. Some routes are
 * declared on `app` itself, some in contexts of their own, and the largest group sits behind a
 * hook that reads the session. Moving a route function to another group changes which hooks run
 * ahead of it.
 */
import compress from "@fastify/compress";
import cookie from "@fastify/cookie";
import formBody from "@fastify/formbody";
import { type FastifyInstance, fastify } from "fastify";
import { parseForm } from "./fields";
import { guard } from "./guard";
import type { PageSource } from "./pageSource";
import { auditRoutes } from "./routes/audits";
import { bookingRoutes } from "./routes/bookings";
import { callOrderRoutes } from "./routes/callOrder";
import { careRecordRoutes } from "./routes/careRecords";
import { caseFileRoutes } from "./routes/caseFiles";
import { caseListRoutes } from "./routes/caseLists";
import { caseMoveRoutes } from "./routes/caseMoves";
import { caseStatisticsRoutes } from "./routes/caseStatistics";
import { caseRoutes } from "./routes/cases";
import { changeLogRoutes } from "./routes/changeLogs";
import { correspondenceRoutes } from "./routes/correspondence";
import { cpdRoutes } from "./routes/cpds";
import { dashboardRoutes } from "./routes/dashboard";
import { datasetRoutes } from "./routes/datasets";
import { deletionDecisionRoutes, deletionRequestRoutes } from "./routes/deletionRequests";
import { draftRoutes } from "./routes/drafts";
import { ersRoutes } from "./routes/ers";
import { ersReleaseRoutes } from "./routes/ersReleases";
import { favouriteRoutes } from "./routes/favourites";
import { figureRoutes } from "./routes/figures";
import { fileLibraryRoutes } from "./routes/fileLibrary";
import { followUpRoutes } from "./routes/followUpCalls";
import { geocodingRoutes } from "./routes/geocoding";
import { handingOnRoutes } from "./routes/handingOn";
import { identityProviderRoutes } from "./routes/identityProviders";
import { intermediateCaseRoutes } from "./routes/intermediateCases";
import { invitationRoutes } from "./routes/invitations";
import { learningContentRoutes } from "./routes/learningContent";
import { letterReaderRoutes } from "./routes/letterReaders";
import { linkedFileRoutes } from "./routes/linkedFiles";
import { loginRoutes } from "./routes/login";
import { managedServiceRoutes } from "./routes/managedServices";
import { meshQueueRoutes } from "./routes/meshQueue";
import { nationalRegisterRoutes } from "./routes/nationalRegister";
import { newCaseRoutes } from "./routes/newCases";
import { organisationRoutes } from "./routes/organisations";
import { outboxRoutes } from "./routes/outbox";
import { outcomeRoutes } from "./routes/outcomes";
import { pageRoutes } from "./routes/pages";
import { patientLinkRoutes } from "./routes/patientLinks";
import { patientPhoneRoutes } from "./routes/patientPhones";
import { patientRequestRoutes } from "./routes/patientRequests";
import { patientRoutes } from "./routes/patients";
import { personnelRoutes } from "./routes/personnel";
import { phoneNumberRoutes } from "./routes/phoneNumbers";
import { practiceCaseRoutes } from "./routes/practiceCases";
import { practiceDetailRoutes } from "./routes/practiceDetails";
import { practiceInboxRoutes } from "./routes/practiceInbox";
import { practiceLogRoutes } from "./routes/practiceLogs";
import { practicePeopleRoutes } from "./routes/practicePeople";
import { practiceRoutes } from "./routes/practices";
import { previousCaseRoutes } from "./routes/previousCases";
import { recordingRoutes } from "./routes/recordings";
import { formExportRoutes, referralFormRoutes } from "./routes/referralForms";
import { referredPatientRoutes } from "./routes/referredPatients";
import { registrationRoutes } from "./routes/registration";
import { replyFileRoutes } from "./routes/replyFiles";
import { reportDestinationRoutes } from "./routes/reportDestinations";
import { reportFileRoutes } from "./routes/reportFiles";
import { requesterFileRoutes } from "./routes/requesterFiles";
import { rosterRoutes } from "./routes/rosters";
import { rosterWorkbookRoutes } from "./routes/rosterWorkbook";
import { scheduleRoutes } from "./routes/schedules";
import { serviceConfigurationRoutes } from "./routes/serviceConfiguration";
import { serviceInboxRoutes } from "./routes/serviceInbox";
import { servicePeopleRoutes } from "./routes/servicePeople";
import { serviceRoutes } from "./routes/services";
import { sharedFileRoutes } from "./routes/sharedFiles";
import { specialistCaseRoutes } from "./routes/specialistCases";
import { telephoneRoutes } from "./routes/telephone";
import { termsRoutes } from "./routes/terms";
import { transcriptionRoutes } from "./routes/transcription";
import { userRoutes } from "./routes/user";
import { videoConsultationRoutes } from "./routes/videoConsultations";
import { videoRoomRoutes } from "./routes/videoRooms";
import { welcomeRoutes } from "./routes/welcome";
import { workingHourRoutes } from "./routes/workingHours";
import { recogniseBrowsers } from "./session";
import { Refusal } from "./state/Refusal";
import type { State } from "./state/State";
import { acceptUploads } from "./uploads";

export async function buildApp(state: State, pages: PageSource): Promise<FastifyInstance> {
  // The page source may bring the HTTP server; without a `serverFactory` Fastify makes its own.
  // Query strings go through `parseForm`, as form bodies do below, so a route reads both in the
  // same shape. A path parameter of more than 300 characters matches no route and is answered as
  // not found.
  const app = fastify({
    serverFactory: pages.serverFactory,
    routerOptions: { querystringParser: parseForm, maxParamLength: 300 },
  });

  // Fastify runs hooks of one kind in the order in which they were added, so any that the guard
  // adds come ahead of those below.
  guard(app);
  app.addHook("onError", async (_request, _reply, error) => {
    // An error without a status counts as 500 and is logged; one that carries 404 is left out of
    // the log.
    if ((error.statusCode ?? 500) >= 500) console.error(error);
  });
  // Awaited, because compression attaches itself through an onRoute hook, which sees only the
  // routes declared after it. Registered later, it would leave the earlier ones uncompressed.
  await app.register(compress);
  await app.register(cookie);
  await app.register(formBody, { parser: parseForm });
  // With "error" given twice, JSON that carries a `__proto__` key, or a `constructor` with a
  // `prototype`, is refused instead of being stripped of it.
  const parseJson = app.getDefaultJsonParser("error", "error");
  // Takes the place of Fastify's own JSON parser, which answers an empty body with an error. Here
  // an empty body stays undefined, and the preValidation hook below turns that into `{}`. Reports
  // of the content security policy come with a type of their own, which Fastify would otherwise
  // refuse as unsupported.
  app.addContentTypeParser<string>(
    ["application/json", "application/csp-report"],
    { parseAs: "string" },
    (request, body, done) => {
      // Some requests announce JSON and bring none.
      if (body) parseJson(request, body, done);
      else done(null);
    },
  );
  await acceptUploads(app);
  // `??=` replaces undefined and also the JSON value `null`. The text `5` parses to a number, gets
  // past that line and is refused with 400 by the check after it.
  app.addHook("preValidation", async (request) => {
    // Routes read fields: a request without a body has none, and a bare JSON value is no set of them.
    request.body ??= {};
    if (typeof request.body !== "object") throw new Refusal(400, "The request holds no fields.");
  });
  recogniseBrowsers(app, state);

  pages.serveAssets?.(app);
  // `register` gives these three a context of their own: a hook that one of them adds to `open`
  // runs for this group and not for the routes around it. The session hook of the signed-in group
  // does not reach them either.
  app.register(async (open) => {
    pageRoutes(open, state, pages);
    letterReaderRoutes(open, state);
    formExportRoutes(open, state);
  });
  loginRoutes(app, state);
  identityProviderRoutes(app, state);
  registrationRoutes(app, state);
  welcomeRoutes(app, state);
  outboxRoutes(app, state);
  rosterWorkbookRoutes(app);
  telephoneRoutes(app, state);
  // One module gives two sets of routes: the decisions are declared here, without the session
  // hook, and the requests in the signed-in group below. The exports and the forms of
  // `referralForms` are divided in the same way.
  deletionDecisionRoutes(app, state);
  videoRoomRoutes(app, state);
  patientLinkRoutes(app, state);
  sharedFileRoutes(app, state);
  linkedFileRoutes(app, state);
  learningContentRoutes(app);
  geocodingRoutes(app);

  app.register(async (administration) => meshQueueRoutes(administration, state));
  app.register(async (signedIn) => {
    // The value is thrown away; it is the reading that counts, since a getter that throws makes
    // the async hook reject and ends the request. In onRequest this happens before the body is
    // parsed.
    signedIn.addHook("onRequest", async (request) => void request.session);
    userRoutes(signedIn, state);
    phoneNumberRoutes(signedIn, state);
    organisationRoutes(signedIn, state);
    ersRoutes(signedIn, state);
    practiceRoutes(signedIn, state);
    practicePeopleRoutes(signedIn, state);
    practiceDetailRoutes(signedIn, state);
    practiceLogRoutes(signedIn, state);
    changeLogRoutes(signedIn, state);
    practiceInboxRoutes(signedIn, state);
    practiceCaseRoutes(signedIn, state);
    deletionRequestRoutes(signedIn, state);
    serviceRoutes(signedIn, state);
    managedServiceRoutes(signedIn, state);
    serviceConfigurationRoutes(signedIn, state);
    servicePeopleRoutes(signedIn, state);
    serviceInboxRoutes(signedIn, state);
    auditRoutes(signedIn, state);
    caseStatisticsRoutes(signedIn, state);
    datasetRoutes(signedIn, state);
    figureRoutes(signedIn, state);
    ersReleaseRoutes(signedIn, state);
    referredPatientRoutes(signedIn, state);
    rosterRoutes(signedIn, state);
    callOrderRoutes(signedIn, state);
    workingHourRoutes(signedIn, state);
    referralFormRoutes(signedIn, state);
    personnelRoutes(signedIn, state);
    caseListRoutes(signedIn, state);
    newCaseRoutes(signedIn, state);
    draftRoutes(signedIn, state);
    caseRoutes(signedIn, state);
    outcomeRoutes(signedIn, state);
    caseFileRoutes(signedIn, state);
    fileLibraryRoutes(signedIn, state);
    requesterFileRoutes(signedIn, state);
    recordingRoutes(signedIn, state);
    previousCaseRoutes(signedIn, state);
    reportFileRoutes(signedIn, state);
    specialistCaseRoutes(signedIn, state);
    caseMoveRoutes(signedIn, state);
    handingOnRoutes(signedIn, state);
    followUpRoutes(signedIn, state);
    replyFileRoutes(signedIn, state);
    dashboardRoutes(signedIn, state);
    intermediateCaseRoutes(signedIn, state);
    invitationRoutes(signedIn, state);
    bookingRoutes(signedIn, state);
    scheduleRoutes(signedIn, state);
    patientRoutes(signedIn, state);
    patientPhoneRoutes(signedIn, state);
    patientRequestRoutes(signedIn, state);
    videoConsultationRoutes(signedIn, state);
    correspondenceRoutes(signedIn, state);
    transcriptionRoutes(signedIn);
    favouriteRoutes(signedIn, state);
    cpdRoutes(signedIn, state);
    careRecordRoutes(signedIn, state);
    reportDestinationRoutes(signedIn, state);
    // A context within the group: it inherits the session hook, while hooks added to `register`
    // stay with the routes declared here.
    signedIn.register(async (register) => nationalRegisterRoutes(register, state));
    termsRoutes(signedIn, state);
  });
  // Groups given to `register` are queued until Fastify loads them. An instance is thenable, so
  // returning it from an async function waits for that loading, and the caller gets an app whose
  // routes are declared.
  return app;
}
