import { expect, test } from "vitest";
import { faultOfBack, getNIDFrontDateOfBirth, getNidEngName, readFront } from "./id_card_text.ts";

const smartFront = `National ID Card
Name
MD. KARIM RAHMAN
fret
Date of Birth 14 Apr 1990
NDNo. 123 456 7890`;
const oldFront = "Name: MD. KARIM RAHMAN\nDate of Birth: 14 Apr 1990\nID NO: 1990123456789\n";
const smartBack = "Blood Group: B+\nIssue Date: 03 Mar 2016\n1<BGD123 4567890<<<\n";

test("both kinds of card tell whose they are", () => {
  const owner = { name: "MD. KARIM RAHMAN", dateOfBirth: "14 Apr 1990" };
  expect(readFront(smartFront)).toEqual({ ...owner, number: "1234567890", isSmart: true });
  expect(readFront(oldFront)).toEqual({ ...owner, number: "1990123456789", isSmart: false });
  expect(readFront("ID No: 123").number).toBe("");
});

test.each([
  ["a capital line after the label, past misread ones", "Name\nMd Karim\nKARIM ALI\nx", "KARIM ALI"],
  ["beside the label", "x\nNAME: Karim Ali\n", "Karim Ali"],
  ["after the number, when the label is lost", "ID NO: 123\nfoo\nKARIM-ALI", "KARIM-ALI"],
  ["nowhere", "x\ny", ""],
])("the name stands %s", (_, text, name) => expect(getNidEngName(text)).toBe(name));

test.each([
  ["14 April 1990 and 03 Mar 2016", "14 April 1990"],
  ["14 Noyx 1990\n12 Oct 1977", "12 Oct 1977"],
  ["14 Noyx 1990", ""],
])("the date of birth in %j", (text, date) => expect(getNIDFrontDateOfBirth(text)).toBe(date));

test("the back of a card whose front was sent long ago belongs to its number", () => {
  const sent = { ...readFront(smartFront), isSmart: undefined };
  expect(["Address: Dhaka", smartBack, smartBack.replace("4567890", "4567899")].map((back) => faultOfBack(back, sent))).toEqual([
    undefined,
    undefined,
    "other card",
  ]);
});

test.each([
  ["the same smart card", smartBack, smartFront, undefined],
  ["another smart card", smartBack.replace("4567890", "4567899"), smartFront, "other card"],
  ["the front again", smartFront, smartFront, "other card"],
  ["no date", "1<BGD1234567890", smartFront, "unreadable"],
  ["an old card", "Address: Dhaka", oldFront, undefined],
  ["a smart card after an old one", smartBack, oldFront, "other card"],
])("as the back, %s", (_, back, front, fault) => expect(faultOfBack(back, readFront(front))).toBe(fault));
