/*
 * Keeps the complaints about orders in memory and shapes them for replies. A complaint points to
 * its order by job id and to what went wrong by preset id; the preset's wording and category are
 * looked up only when the details are told. Filing adds an answer from support at once, and later
 * comments go to the end of the same complaint. The list belongs to one `Complaints` object and
 * starts with one resolved example.
 */
import { dateAndTime, dayAndTime } from "../dhaka.ts";
import type { World } from "../world.ts";
import { type Customer, nusrat } from "./people.ts";

/**
 * Preset ids are ten times the category's id plus the position: category 3 has 30, 31 and 32. More
 * than ten presets would run into the ids of the next category.
 */
const category = (id: number, name: string, ...presets: string[]) => ({
  id,
  name,
  presets: presets.map((preset, at) => ({ id: id * 10 + at, name: preset, category_id: id })),
});

/** What can be wrong with an order. */
export const complaintCategories = [
  category(3, "Service quality", "The work is not finished", "The work was done badly", "Something was damaged"),
  category(4, "Expert", "The expert did not come", "The expert came late", "The expert was unfriendly"),
  category(5, "Payment", "I was charged too much", "I paid, and the order still shows a due"),
];

/**
 * Finds the category first, then the preset in it, and gives undefined for an unknown id.
 */
const presetOf = (id: number) => {
  const found = complaintCategories.find(({ presets }) => presets.some((preset) => preset.id === id));
  const preset = found?.presets.find((one) => one.id === id);
  return preset && { ...preset, complain_category: { id: found!.id, name: found!.name } };
};

interface Comment {
  comment: string;
  by: "customer" | "support";
  at: Date;
}

interface Complaint {
  id: number;
  jobId: number;
  customer: Customer;
  presetId: number;
  text: string;
  status: "Open" | "Observation" | "Resolved" | "Rejected";
  at: Date;
  comments: Comment[];
}

/** What customers have complained of, and what was said about it. */
class Complaints {
  private readonly all: Complaint[] = [];
  private readonly world: World;

  constructor(world: World) {
    this.world = world;
    // 38 days back, counted from the world's clock when the object is made.
    const at = new Date(world.now().getTime() - 38 * 86_400_000);
    this.all.push({
      id: 7_104,
      jobId: 903_871,
      customer: nusrat,
      presetId: 31,
      text: "Two seats are still stained.",
      status: "Resolved",
      at,
      comments: [
        { comment: "Two seats are still stained.", by: "customer", at },
        { comment: "We are sorry. A colleague comes tomorrow at 10 and cleans them again, free of charge.", by: "support", at: new Date(at.getTime() + 3_600_000) },
      ],
    });
  }

  /**
   * The list is new but the complaints in it are the stored ones, so a comment added to one of
   * them is kept.
   */
  of(jobId: number): Complaint[] {
    return this.all.filter((complaint) => complaint.jobId === jobId);
  }

  /**
   * An unknown preset files nothing and gives undefined. Blank text still files the complaint,
   * only without a comment from the customer.
   */
  file(jobId: number, customer: Customer, presetId: number, text: string): Complaint | undefined {
    if (!presetOf(presetId)) return undefined;
    const at = this.world.now();
    const complaint: Complaint = { id: this.world.newId(), jobId, customer, presetId, text, status: "Open", at, comments: [] };
    if (text.trim()) complaint.comments.push({ comment: text, by: "customer", at });
    complaint.comments.push({ comment: "Thank you for telling us. We look into it and write to you here.", by: "support", at });
    this.all.push(complaint);
    return complaint;
  }

  comment(complaint: Complaint, comment: string): void {
    complaint.comments.push({ comment, by: "customer", at: this.world.now() });
  }
}

/** As the order lists it. */
export const complaintSummary = ({ id, jobId, status, text, presetId }: Complaint) => ({
  id,
  job_id: jobId,
  status,
  complain: text,
  complain_preset_id: presetId,
  code: `S-${id}`,
});

/**
 * Comment ids are positions counted from 1 within one complaint. They stay the same because
 * comments are only ever added at the end.
 */
export const complaintDetails = (complaint: Complaint) => ({
  ...complaintSummary(complaint),
  customer_id: complaint.customer.id,
  created_at: dateAndTime(complaint.at),
  preset: presetOf(complaint.presetId),
  comments: complaint.comments.map(({ comment, by, at }, index) => ({
    id: index + 1,
    comment,
    commentator_type: by === "customer" ? "customer" : "user",
    created_at: dateAndTime(at),
    prettified_date: dayAndTime.format(at),
    commentator_name: by === "customer" ? complaint.customer.name : "Support",
    commentator_picture: by === "customer" ? complaint.customer.picture : null,
  })),
});

/** `world.part(complaints)` */
export const complaints = (world: World) => new Complaints(world);
