/** A document of plain lines, fifty to a page. Latin letters only. */
export function pdfOf(lines: string[]): Uint8Array {
  // 120 lines make pages of 50, 50 and 20; no lines still make one empty page.
  const pages = Array.from({ length: Math.ceil(lines.length / 50) || 1 }, (_, at) => lines.slice(at * 50, at * 50 + 50));
  // Objects 1 to 3 are the catalog, the page list and the font. Then each page takes two numbers,
  // itself and its content: 4 and 5, 6 and 7.
  const kids = pages.map((_, at) => `${4 + at * 2} 0 R`).join(" ");
  const objects = [
    "<< /Type /Catalog /Pages 2 0 R >>",
    `<< /Type /Pages /Kids [${kids}] /Count ${pages.length} >>`,
    "<< /Type /Font /Subtype /Type1 /BaseFont /Courier >>",
    ...pages.flatMap((page, at) => {
      const text = page.map((line) => `(${line.replaceAll(/[\\()]/g, "\\$&")}) Tj T*`).join("\n");
      const content = `BT /F1 10 Tf 14 TL 40 800 Td\n${text}\nET`;
      return [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F1 3 0 R >> >> /Contents ${5 + at * 2} 0 R >>`,
        `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
      ];
    }),
  ];
  let file = "%PDF-1.4\n";
  const places = objects.map((object, at) => {
    // The table below needs byte offsets; a string's length gives them only while every character
    // is ASCII.
    const place = file.length;
    file += `${at + 1} 0 obj\n${object}\nendobj\n`;
    // An entry must be exactly 20 bytes, hence the space before the line break.
    return `${String(place).padStart(10, "0")} 00000 n \n`;
  });
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join("")}`;
  const end = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  return new TextEncoder().encode(file + table + end);
}
