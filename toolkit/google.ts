/// <reference types="google.maps" />
import { importLibrary, setOptions } from "@googlemaps/js-api-loader";

/**
 * The options are set once, before the first import: a key that a later call gives changes
 * nothing.
 */
let isSet = false;

export function googleLibrary<Name extends keyof google.maps.ImportLibraryMap>(key: string, name: Name) {
  if (!isSet) setOptions({ key, region: "BD", language: "en" });
  isSet = true;
  return importLibrary(name);
}
