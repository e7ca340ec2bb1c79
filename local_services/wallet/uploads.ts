/*
 * Takes in pictures, keeps them in the world's memory and serves them under the address given at
 * upload. Other code can ask whether an address belongs to a stored picture.
 */
import { Answer, route } from "../route.ts";
import type { World } from "../world.ts";
import { openGateway } from "./calls.ts";

interface Upload {
  type: string;
  data: Uint8Array;
}

/** Customers' photos of cards and faces, by their id. */
export const uploads = (_world: World) => new Map<string, Upload>();

/** True for the address of a picture that has been uploaded. */
export function isUploaded(world: World, address: unknown): boolean {
  // Only the last segment counts: an address ending in "/912001" looks up "912001".
  return typeof address === "string" && world.part(uploads).has(address.split("/").at(-1)!);
}

export const routes = [
  openGateway("POST", "fsapi/image-upload/single", ({ files, headers, world }) => {
    const { image } = files;
    // A missing picture is refused first, so its type is never read from undefined.
    if (!image?.data.length || !image.type.startsWith("image/")) {
      return { issuccess: false, statusCode: 400, message: "Please choose a picture." };
    }
    // Stored as text because the id from the path is text, and a Map tells 912001 from "912001".
    const id = String(world.newId());
    world.part(uploads).set(id, image);
    return { issuccess: true, statusCode: 200, payload: { image_url: `http://${headers.host}/wallet/uploads/${id}` }, message: "Successful" };
  }),
  route("GET", "/wallet/uploads/:id", ({ params, world }) => {
    const upload = world.part(uploads).get(params.id!);
    return upload ? new Answer(200, upload.data, { "content-type": upload.type }) : new Answer(404, { message: "Not found" });
  }),
];
