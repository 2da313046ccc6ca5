using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Asks the server on the home screen whether there is a newer version, until the player has been told once in a run.
/// </summary>
public sealed class CheckVersionUpdate : RequestBehaviour<CheckVersionRequest, CheckVersionResponse>
{
    /// <summary>Returns the version as a whole number: 150 for 1.5.</summary>
    public static int NumberOf(string version) =>
        (int)MathF.Round(float.Parse(version, CultureInfo.InvariantCulture) * 100);

    public static void AskOnce()
    {
        if (GAMESTATE.isCheckUpdate || !ServerLink.IsOpen)
            return;
        GAMESTATE.isCheckUpdate = true;
        GameRequests.mCheckVersionUpdate.SendRequest(
            new() { appVersion = NumberOf(AppVersion.Text) },
            static reply =>
            {
                // Do not cover a battle or replace an open dialog. The check is repeated on the next visit to the home
                // screen.
                bool isFree = !GameManager.hasInstance && !DialogConfirm.hasInstance;
                // Repeat the notice of a required update, because another dialog may have closed it.
                GAMESTATE.isCheckUpdate = isFree && reply is { force: false };
                if (isFree && reply is { status: ReplyStatus.Ok, needUpdate: true })
                    ShowUpdateNotice(reply);
            }
        );
    }

    static void ShowUpdateNotice(CheckVersionResponse reply)
    {
        string message =
            reply.msg != "" ? Text.Escape(reply.msg) : Localize(reply.force ? "update_needed" : "update_wanted");
        // After a required update, every answer ends the game.
        Action? end = reply.force ? World.Quit : null;
        if (reply.actionLink == "")
        {
            DialogConfirm.Instance.Show(message, OnNoAction: end);
            return;
        }
        Action openPage = () => Browser.Open(reply.actionLink);
        DialogConfirm.Instance.Show($"{message}\n\n{Localize("update_open")}", openPage + end, end);
    }
}

public partial class GameRequests
{
    public static CheckVersionUpdate mCheckVersionUpdate => Sender<CheckVersionUpdate>();
}
