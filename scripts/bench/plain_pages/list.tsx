/*
 * Shows a button that, once tapped, fetches a category and replaces itself with one plain article
 * for each service. It is the yardstick for opening the same category in the app.
 */
import { useState } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";

interface Service {
  id: number;
  name: string;
  app_thumb: string;
  start_price: number;
  features: string[];
}

/** The rows of a category, fetched and drawn with nothing else. */
function PlainList() {
  const [services, setServices] = useState<Service[]>();
  const open = async () => {
    // A relative address, so the server of this page has to answer it too.
    const reply = await fetch("/marketplace/v3/categories/34/services?lat=23.7980791&lng=90.4048319");
    const { category } = await reply.json();
    // Renders before the call returns, so the rows are in the document without waiting for React's
    // scheduler.
    flushSync(() => setServices(category.services));
  };
  // The benchmark finds the button by this text and then waits for the first article.
  if (!services) return <button onClick={() => void open()}>Fittings & Spare Parts</button>;
  return services.map(({ id, name, app_thumb, start_price, features }) => (
    <article key={id} style={{ margin: 12, padding: 12, border: "1px solid #ddd" }}>
      <img src={app_thumb} alt="" width={64} height={64} />
      <h2>{name}</h2>
      <p>৳{start_price}</p>
      <ul>
        {features.map((feature) => (
          <li key={feature}>{feature}</li>
        ))}
      </ul>
      <button>Tap to schedule</button>
      <button>ADD</button>
    </article>
  ));
}

createRoot(document.getElementById("app")!).render(<PlainList />);
