using System.Globalization;

namespace Vantorix.Game;

/// <summary>Asks at home whether the server wants a newer game, until the player has heard it once in a run.</summary>
public sealed class CheckVersionUpdate : RequestBehaviour<CheckVersionRequest, CheckVersionResponse>
{
    /// <summary>1.5 is 150.</summary>
    public static int NumberOf(string version) => (int)MathF.Round(float.Parse(version, CultureInfo.InvariantCulture) * 100);

    public static void AskOnce()
    {
        if (GAMESTATE.isCheckUpdate || !ServerLink.IsOpen)
            return;
        GAMESTATE.isCheckUpdate = true;
        GameRequests.mCheckVersionUpdate.Ask(new() { appVersion = NumberOf(AppVersion.Text) }, static reply =>
        {
            // Nothing comes over a battle or in place of an open question: he hears of it when he is home again.
            bool isFree = !GameManager.hasInstance && !DialogConfirm.hasInstance;
            // Who cannot go on hears so each time, whatever has closed the notice.
            GAMESTATE.isCheckUpdate = isFree && reply is { force: false };
            if (isFree && reply is { status: ReplyStatus.Ok, needUpdate: true })
                Tell(reply);
        });
    }

    static void Tell(CheckVersionResponse reply)
    {
        string words = reply.msg != "" ? Text.Escape(reply.msg) : Say(reply.force ? "update_needed" : "update_wanted");
        // Whichever way out of a game that is too old ends it.
        Action? end = reply.force ? World.Quit : null;
        if (reply.actionLink == "")
            DialogConfirm.Instance.Show(words, OnNoAction: end);
        else
            DialogConfirm.Instance.Show($"{words}\n\n{Say("update_open")}", (() => Browser.Open(reply.actionLink)) + end, end);
    }
}

public partial class GameRequests
{
    public static CheckVersionUpdate mCheckVersionUpdate => Sender<CheckVersionUpdate>();
}
