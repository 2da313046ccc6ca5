/*
 * Fills one popup with either of two rankings. Both public methods first call ShowEmpty, which
 * opens the popup with the player's own row and a loading notice, then send a request whose reply
 * goes to ShowRecords. The points are kept in a field because the own row is drawn twice: first
 * with place 0, then with the place from the reply.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>All-time ranking by points, from tournaments or from the endless mode.</summary>
public sealed class AllTimeRankingPopup : SingletonPopup<AllTimeRankingPopup>
{
    public TournamentRankingRow[] RankingRows = [];
    public TournamentRankingRow OwnRow = null!;
    public Text TitleText = null!;
    public Text NoticeText = null!;
    public GameObject LoadingNotice = null!;
    public Button CloseButton = null!;

    int ownPoints;

    public void ShowTournaments()
    {
        // Must run before the request: it hides the rows and turns on the loading notice, which
        // would undo a reply that came at once.
        ShowEmpty("tournament_champions", CurrentTournament.AllTimePoints);
        TournamentRequests.ReadAllTimeRanking(reply => ShowRecords(reply?.Rows, reply?.OwnPlace));
    }

    public void ShowEndless()
    {
        ShowEmpty("title_endless", EndlessProgress.Points);
        EndlessRankingRequest.Send(EndlessProgress.Points, reply => ShowRecords(reply?.Rows, reply?.OwnPlace));
    }

    /// <summary>Shows the popup without the ranking, which comes from the server.</summary>
    void ShowEmpty(string titleKey, int ownPoints)
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        TitleText.Key = titleKey;
        NoticeText.Value = "";
        this.ownPoints = ownPoints;
        ShowOwnRow(0);
        foreach (TournamentRankingRow row in RankingRows)
            row.GameObject.SetActive(false);
        LoadingNotice.SetActive(true);
        ShowOnTop();
    }

    /// <param name="records">Null if the server has not answered.</param>
    /// <param name="ownPlace">The player's place; null or empty for none.</param>
    void ShowRecords(List<PointTotal>? records, string? ownPlace)
    {
        // The popup may be gone by the time the server answers.
        if (!this.Exists())
            return;
        LoadingNotice.SetActive(false);
        // If there is no number, the place is 0.
        _ = int.TryParse(ownPlace, CultureInfo.InvariantCulture, out int place);
        ShowOwnRow(place);
        if (records == null)
        {
            // Without a reply, the ranking rows stay hidden and the own row keeps place 0. An
            // empty list shows no rows either, but not this message.
            NoticeText.Key = "msg_check_internet";
            return;
        }
        for (int i = 0; i < Math.Min(records.Count, RankingRows.Length); i++)
        {
            RankingRows[i].GameObject.SetActive(true);
            // Places start at 1, so place 3 marks the row at index 2, and place 0 marks none.
            RankingRows[i].ShowPlayer(i + 1, records[i], isOwn: place == i + 1);
        }
    }

    void ShowOwnRow(int place) =>
        OwnRow.ShowPlayer(
            place,
            new PointTotal
            {
                PlayerId = PlayerSession.PlayerId,
                Name = CurrentTournament.OwnName,
                CountryCode = PlayerSession.OwnProfile.CountryCode ?? "",
                Avatar = Avatars.ChosenAvatar,
                Score = ownPoints,
            },
            isOwn: true
        );
}
