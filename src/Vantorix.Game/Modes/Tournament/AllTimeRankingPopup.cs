using System.Globalization;

namespace Vantorix.Game;

/// <summary>All-time ranking by points, from tournaments or from the endless mode.</summary>
public sealed class AllTimeRankingPopup : SingletonPopup<AllTimeRankingPopup>
{
    public TournamentRankRow[] RankRows = [];
    public TournamentRankRow OwnRow = null!;
    public Text TitleText = null!;
    public Text NoticeText = null!;
    public GameObject LoadingNotice = null!;
    public Button CloseButton = null!;

    int ownPoints;

    public void Show() =>
        Show(
            "tour_all_times",
            CurrentTournament.Points,
            answer => GameRequests.ReadAllTimeRanking.Read(reply => answer(reply?.Records, reply?.OwnPlace ?? ""))
        );

    public void ShowEndless() =>
        Show(
            "title_endless",
            EndlessLevelGenerator.Points,
            answer =>
                GameRequests.ReadEndlessRank.Read(
                    EndlessLevelGenerator.Points,
                    reply => answer(reply?.Records, reply?.OwnPlace ?? "")
                )
        );

    void Show(string titleKey, int own, Action<Action<List<TournamentTotalScore>?, string>> read)
    {
        CloseButton.OnClick.SetOnlyListener(Hide);
        TitleText.Key = titleKey;
        NoticeText.Value = "";
        this.ownPoints = own;
        ShowOwnRow(0);
        foreach (TournamentRankRow row in RankRows)
            row.GameObject.SetActive(false);
        LoadingNotice.SetActive(true);
        ShowOnTop();
        read(
            (records, rank) =>
            {
                if (this.IsAlive())
                    ShowRecords(records, rank);
            }
        );
    }

    void ShowRecords(List<TournamentTotalScore>? records, string rank)
    {
        LoadingNotice.SetActive(false);
        if (records == null)
            NoticeText.Key = "msg_check_internet";
        _ = int.TryParse(rank, CultureInfo.InvariantCulture, out int place);
        ShowOwnRow(place);
        for (int i = 0; i < Math.Min(records?.Count ?? 0, RankRows.Length); i++)
        {
            RankRows[i].GameObject.SetActive(true);
            RankRows[i].ShowPlayer(i + 1, records![i], place == i + 1);
        }
    }

    void ShowOwnRow(int place) =>
        OwnRow.ShowPlayer(
            place,
            new TournamentTotalScore
            {
                UserId = GameState.PlayerId,
                PlayerName = CurrentTournament.MyName,
                CountryCode = GameState.OwnProfile.CountryCode ?? "",
                Avatar = Avatars.OwnAvatar,
                Score = ownPoints,
            },
            isOwn: true
        );
}
