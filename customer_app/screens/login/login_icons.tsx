/** Marks of the ways to sign in. */
export function PhoneIcon({ size = 20 }: { size?: number }) {
  // The outline takes the text colour around it. The size scales the whole drawing: at 20, a
  // stroke of 2 in a box of 24 comes out about 1.7 pixels wide.
  return (
    <svg width={size} height={size} viewBox="0 0 24 24" fill="none" stroke="currentColor" strokeWidth="2" aria-hidden="true">
      <rect x="6" y="2.5" width="12" height="19" rx="2.8" />
      <path d="M10.5 18.2h3" strokeLinecap="round" />
    </svg>
  );
}

export function GoogleIcon({ size = 20 }: { size?: number }) {
  // The four fills are fixed, so this mark keeps its colours whatever the surrounding text has. It
  // is hidden from screen readers, so the words beside it must name the choice.
  return (
    <svg width={size} height={size} viewBox="0 0 24 24" aria-hidden="true">
      <path fill="#4285F4" d="M22.5 12.2c0-.8-.1-1.5-.2-2.2H12v4.2h5.9a5 5 0 0 1-2.2 3.3v2.7h3.5c2.1-1.9 3.3-4.7 3.3-8z" />
      <path fill="#34A853" d="M12 23c3 0 5.5-1 7.3-2.7l-3.6-2.8c-1 .7-2.2 1.1-3.7 1.1-2.9 0-5.3-1.9-6.2-4.5H2.2v2.8A11 11 0 0 0 12 23z" />
      <path fill="#FBBC05" d="M5.8 14.1a6.6 6.6 0 0 1 0-4.2V7.1H2.2a11 11 0 0 0 0 9.8l3.6-2.8z" />
      <path fill="#EA4335" d="M12 5.4c1.6 0 3.1.6 4.2 1.6l3.2-3.1A11 11 0 0 0 2.2 7.1l3.6 2.8C6.7 7.3 9.1 5.4 12 5.4z" />
    </svg>
  );
}

export function FacebookIcon({ size = 20 }: { size?: number }) {
  // The circle must come first: SVG paints in document order, and it would cover the white letter
  // otherwise.
  return (
    <svg width={size} height={size} viewBox="0 0 24 24" aria-hidden="true">
      <circle cx="12" cy="12" r="11" fill="#1877F2" />
      <path fill="#fff" d="M15.6 15.2l.5-3.2H13V10c0-.9.4-1.7 1.8-1.7h1.4V5.6s-1.3-.2-2.5-.2c-2.5 0-4.2 1.5-4.2 4.3V12H6.7v3.2h2.8v7.5a11 11 0 0 0 3.5 0v-7.5h2.6z" />
    </svg>
  );
}
