/*
 * Builds the help that CallPanel shows in an alert, setting the line's number and the voice
 * provider's hosts and address ranges into fixed markup. The number comes with each call, while
 * the settings are read once, when the module loads. The text quotes "Call Direct" and "VoIP
 * ready" as they stand on CallPanel's button, so the wording of both has to change together.
 */
import { VOICE_PROVIDER } from "../../../../common/utils/server/settings";
import { html, type Markup } from "../../../../common/utils/texts/markup";
import classes from "./VOIP_HELP.module.css";

/**
 * mediaAddresses fills the RTP row and mediaNetworks the second note, which presents it as the
 * same ranges in CIDR notation, so the two settings have to agree. That note also speaks of two
 * ranges, a count that is plain text and does not follow the settings. Ports, protocols and
 * browser versions are written into the markup as well: 10194 stands in both signaling rows and
 * again in the first note, and a change has to reach all three.
 */
const { globalHost, regionalHost, insightsHost, registrationHost, mediaAddresses, mediaNetworks } = VOICE_PROVIDER;

/** How to reach the service's line, and what a call from the browser needs. */
export const VOIP_HELP = (inboundPhoneNumber: string): Markup => html`
  <div class="${classes.help}" role="region" aria-label="Help" tabindex="0">
    <h3>How do I make a Vornalix Call?</h3>
    <p>You may make a call using one of the following methods:</p>
    <ol>
      <li>Make a call to ${inboundPhoneNumber} on a mobile or landline phone.</li>
      <li>Use your computer to make a Voice-Over-IP call by clicking on the purple "Call Direct" icon.</li>
    </ol>
    <h3>Can I make a Voice-Over-IP call?</h3>
    <p>
      If Voice-Over-IP is supported by your browser, the "Call Direct" icon will turn from blue to purple with a
      "VoIP ready" label after several seconds.
    </p>
    <p>Please check the following requirements if the icon remains blue.</p>
    <h4>Hardware</h4>
    <ul>
      <li>Sound card</li>
      <li>Speaker / Headphone</li>
      <li>Microphone</li>
    </ul>
    <h4>Supported desktop browsers</h4>
    <ul>
      <li>Apple Safari (Version 11 or later)</li>
      <li>Google Chrome (Version 46 or above)</li>
      <li>Mozilla Firefox (Version 22 or above)</li>
    </ul>
    <h4>Firewall</h4>
    <p>
      Please allow outgoing UDP to the public internet from the browsers that use Vornalix, and the return traffic.
      Restricted networks can whitelist the media addresses in note 2 below. Please disable SIP Application Level
      Gateway (ALG) and Stateful Packet Inspection (SPI) on the router.
    </p>
    <p>You may need to open the following ports on the firewall:</p>
    <table>
      <thead>
        <tr><th>Component</th><th>Address</th><th>Server-side port used</th><th>Protocol</th></tr>
      </thead>
      <tbody>
        <tr>
          <td>Signaling - GLL<br />(Global Low Latency)</td>
          <td>${globalHost} (dynamic addresses) <sup>1</sup></td>
          <td>10194</td>
          <td>TCP</td>
        </tr>
        <tr>
          <td>Signaling - Regional</td>
          <td>${regionalHost} (dynamic addresses) <sup>1</sup></td>
          <td>10194</td>
          <td>TCP</td>
        </tr>
        <tr><td>RTP</td><td>${mediaAddresses} <sup>2</sup></td><td>10,000 - 20,000</td><td>UDP</td></tr>
        <tr><td>Insights</td><td>${insightsHost}</td><td>443</td><td>HTTPS</td></tr>
        <tr><td>Registration</td><td>${registrationHost}</td><td>443</td><td>HTTPS</td></tr>
      </tbody>
    </table>
    <p>
      <sup>1</sup> These addresses serve the first connection only, which is then redirected to a dynamic address on
      port 10194.
    </p>
    <p><sup>2</sup> All media comes from these two fixed ranges; in CIDR notation: ${mediaNetworks}.</p>
  </div>
`;
