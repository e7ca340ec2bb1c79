import { openAppSettings } from "toolkit/app_settings.ts";
import { hasContactsPermission, requestContactsPermission } from "toolkit/contacts.ts";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import picture from "../../assets/images/contact_permission.svg";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";

/** Explains why the app asks for the contacts. Closes with true once it may read them. */
export function ContactPermissionView() {
  const { navigator, entry } = useEntry();
  const allow = async () => {
    if ((await hasContactsPermission()) || (await requestContactsPermission())) navigator.close(entry, true);
    else void navigator.show("dialog", <PermissionsError />, { dismissible: true });
  };
  return (
    <Page appBar={CommonAppBar.getAppBar("", { elevation: 0 })}>
      <div className="flex min-h-full flex-col items-center justify-center px-8 pb-16 text-center">
        <img src={picture} alt="" width={144} height={144} />
        <h2 className="mt-6 font-semibold">Contact access is needed</h2>
        <p className="mt-2 text-sm/[1.6] text-ink-soft">
          We need consent for accessing your contact list so that our service provider and customer care can contact the
          concern person incase you need any support.
        </p>
        <Button className="mt-8" onTap={() => void allow()}>
          Allow contact access
        </Button>
        <Button kind="plain" className="mt-2" onTap={() => navigator.close(entry)}>
          Skip for now
        </Button>
      </div>
    </Page>
  );
}

function PermissionsError() {
  const { navigator, entry } = useEntry();
  const close = () => navigator.close(entry);
  const settings = () => {
    close();
    void openAppSettings();
  };
  return (
    <section className="w-[min(320px,calc(100vw-48px))] rounded-2xl bg-white p-5">
      <h2 className="text-lg font-semibold">Permissions error</h2>
      <p className="mt-2 text-sm/[1.5] text-ink-soft">Please enable contacts access permission in system settings</p>
      <div className="mt-4 flex justify-end gap-2">
        <Button kind="plain" size="medium" onTap={close}>
          Deny
        </Button>
        <Button kind="plain" size="medium" onTap={settings}>
          Settings
        </Button>
      </div>
    </section>
  );
}
