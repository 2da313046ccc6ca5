/*
 * Reads a player's season history from the server and lists it in a popup, one row per season.
 * Open is the entry point: it shows the waiting popup during the request, and in the callback of
 * hiding it calls the private Show or, if the request failed, reports an error.
 */
namespace Vantorix.Game;

/// <summary>Shows how a player's last seasons ended, latest first.</summary>
public sealed class UIDialogSeasonHistory : SingletonPopup<UIDialogSeasonHistory>
{
    public GameObject rows = null!;
    public Text txtName = null!;
    public Text txtNone = null!;

    readonly List<SeasonPast> shown = [];

    /// <summary>Requests the history from the server, then shows the dialog.</summary>
    public static void Open(string player, string name)
    {
        SoundManager.PlayClick();
        UIWaiting.Instance.Show();
        GameRequests.ReadSeasonHistory.ReadOf(
            player,
            reply =>
                UIWaiting.Instance.Hide(() =>
                {
                    // A missing reply counts as a failure too. Zip pairs points and seasons by
                    // position and stops at the shorter list.
                    if (reply?.status == ReplyStatus.Ok)
                        Instance.Show(name, [.. reply.point.Zip(reply.season)]);
                    else
                        ToastManager.instance.Show(Localize("txt_msg_server_error"));
                })
        );
    }

    void Show(string name, (int Points, int Season)[] seasons)
    {
        txtName.Value = RankingRow.NameOf(name);
        txtNone.GameObject.SetActive(seasons.Length == 0);
        shown.Fill(rows, "UI/SeasonPast", seasons, static (row, season, _) => row.Show(season.Season, season.Points));
        ShowOnTop();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
