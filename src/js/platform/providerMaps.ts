/// <reference types="google.maps" />
import { importLibrary, setOptions } from "@googlemaps/js-api-loader";
import type { Maps, Pin } from "./maps";

const OPTIONS = { v: "3.exp", libraries: ["geometry", "drawing", "places"], language: "en" };

let isSetUp = false;

export const drawMap: Maps["draw"] = async (key, place, center, zoom) => {
  if (!isSetUp) setOptions({ ...OPTIONS, key });
  isSetUp = true;
  const [{ Map: ServiceMap, InfoWindow }, { Marker }] = await Promise.all([
    importLibrary("maps"),
    importLibrary("marker"),
  ]);
  const map = new ServiceMap(place, { center, zoom });
  let removePins: (() => void)[] = [];

  function addPin({ info, ...look }: Pin, onInfoToggled: () => void): () => void {
    const marker = new Marker({ ...look, map });
    const details = new InfoWindow({ content: info });
    marker.addListener("click", () => {
      details.open({ map, anchor: marker });
      onInfoToggled();
    });
    details.addListener("closeclick", onInfoToggled);
    return () => {
      details.close();
      marker.setMap(null);
    };
  }
  return {
    centre(point, nearness) {
      map.setCenter(point);
      map.setZoom(nearness);
    },
    fit: (bounds) => map.fitBounds(bounds),
    pin(pins, onInfoToggled) {
      for (const remove of removePins) remove();
      removePins = pins.map((pin) => addPin(pin, onInfoToggled));
    },
    async drawRoute(origin, destination) {
      const { DirectionsRenderer, DirectionsService, TravelMode } = await importLibrary("routes");
      const directions = await new DirectionsService().route({ origin, destination, travelMode: TravelMode.DRIVING });
      new DirectionsRenderer({ map, directions });
    },
  };
};
