namespace Vantorix.Game;

/// <summary>
/// Asks the server on the home screen whether there is a newer version, until the player has been told once in a run.
/// </summary>
public static class VersionCheck
{
    public static void CheckOnce()
    {
        if (ServerAnnouncements.IsUpdateChecked || !ServerLink.IsOpen)
            return;
        ServerAnnouncements.IsUpdateChecked = true;
        GameRequests.Send<CheckVersionResponse>(
            new CheckVersionRequest { GameVersion = AppVersion.Number },
            static reply =>
            {
                // Do not cover a battle or replace an open dialog.
                bool canShowNotice = !BattleManager.HasInstance && !ConfirmPopup.HasInstance;
                // If the notice cannot be shown now, check again on the next visit to the home screen. Also check again
                // after the notice of a required update, because another dialog may have closed it.
                ServerAnnouncements.IsUpdateChecked = canShowNotice && reply is { IsUpdateRequired: false };
                if (canShowNotice && reply is { Status: ReplyStatus.Ok, ShouldUpdate: true })
                    ShowUpdateNotice(reply);
            }
        );
    }

    static void ShowUpdateNotice(CheckVersionResponse reply)
    {
        string message =
            reply.OperatorMessage != ""
                ? Text.Escape(reply.OperatorMessage)
                : Localize(reply.IsUpdateRequired ? "update_needed" : "update_wanted");
        // If the update is required, every answer ends the game.
        Action? end = reply.IsUpdateRequired ? World.Quit : null;
        if (reply.DownloadPage == "")
        {
            ConfirmPopup.Instance.Show(message, onNo: end);
            return;
        }
        Action openPage = () => Browser.Open(reply.DownloadPage);
        ConfirmPopup.Instance.Show($"{message}\n\n{Localize("update_open")}", openPage + end, end);
    }
}
