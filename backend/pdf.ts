/**
 * Assembles a small PDF label as plain text. `samplePdf` numbers the objects by their position in
 * the list, notes where each one starts and writes these offsets into the closing table. Lengths
 * are counted in characters, which equals bytes only while the text stays ASCII.
 */
const page = `q 2 w 40 60 340 175 re S 40 190 340 0 re S Q
BT /F1 20 Tf 56 204 Td (SAMPLE LABEL) Tj /F1 13 Tf 0 -44 Td (Material  M-1001) Tj 0 -26 Td (Batch  B20260101-01) Tj 0 -26 Td (Quantity  120) Tj ET`

/**
 * The order matters: `4 0 R` means the fourth entry.
 */
const objects = [
  '<< /Type /Catalog /Pages 2 0 R >>',
  '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
  '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 420 298] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
  `<< /Length ${page.length} >>\nstream\n${page}\nendstream`,
  '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
]

/** A PDF of one page, as the print services return it. */
export function samplePdf() {
  let text = '%PDF-1.4\n'
  const offsets = objects.map((object, index) => {
    // Taken before the object is appended. The first is 9, the length of the header line.
    const offset = text.length
    text += `${index + 1} 0 obj\n${object}\nendobj\n`
    return `${String(offset).padStart(10, '0')} 00000 n \n`
  })
  const xrefTable = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${offsets.join('')}`
  return `${text}${xrefTable}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${text.length}\n%%EOF\n`
}
