/*
 * Loads a player's past seasons from the server and lists them in a popup, one row per season.
 * RequestAndShow is the way in: it covers the wait with WaitingPopup and reaches the private Show
 * only with an Ok reply. After a failed request, a toast appears instead and the list stays
 * unbuilt.
 */
namespace Vantorix.Game;

/// <summary>Shows how a player's last seasons ended, latest first.</summary>
public sealed class MatchSeasonHistoryPopup : SingletonPopup<MatchSeasonHistoryPopup>
{
    public GameObject RowParent = null!;
    public Text NameText = null!;
    public Text NoSeasonsText = null!;

    readonly List<PastSeasonRow> seasonRows = [];

    /// <summary>Requests the history from the server, then shows the dialog.</summary>
    public static void RequestAndShow(string playerId, string name)
    {
        SoundManager.PlayClick();
        WaitingPopup.Instance.Show();
        MatchRequests.ReadPastSeasons(
            playerId,
            reply =>
                WaitingPopup.Instance.Finish(() =>
                {
                    // A null reply also ends in the toast. Zip pairs the two arrays by index,
                    // points first, and stops at the shorter one.
                    if (reply?.Status == ReplyStatus.Ok)
                        Instance.Show(name, [.. reply.PointsBySeason.Zip(reply.Seasons)]);
                    else
                        ToastManager.Instance.Show(Localize("server_no_answer"));
                })
        );
    }

    void Show(string name, (int Points, int Season)[] seasons)
    {
        NameText.Value = RankingRow.GetDisplayName(name);
        NoSeasonsText.GameObject.SetActive(seasons.Length == 0);
        seasonRows.Fill(
            RowParent,
            "UI/PastSeasonRow",
            seasons,
            static (row, season, _) => row.Show(season.Season, season.Points)
        );
        ShowOnTop();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
