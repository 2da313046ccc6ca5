namespace Vantorix.Game;

/// <summary>The four rankings of a tour, one at a time.</summary>
public sealed class ClanTourRankingsPopup : SingletonPopup<ClanTourRankingsPopup>
{
    static readonly (string Title, Func<ReadClanTourLeaderboardsResponse, IEnumerable<ListEntry>> Rows)[] Rankings =
    [
        ("clan_tour_clans", static boards => boards.TopClans.Select(CreateEntry)),
        ("clan_tour_members", static boards => boards.TopMembers.Select(CreateEntry)),
        ("clan_tour_users", static boards => boards.TopPlayers.Select(CreateEntry)),
        ("clan_tour_streaks", static boards => boards.TopWinStreaks.Select(CreateEntry)),
    ];

    public Text RankingTitleText = null!;
    public Text EmptyRankingText = null!;
    public GameObject RowContainer = null!;

    readonly List<ListRow> shownRows = [];
    int shownRanking;

    public static ListEntry CreateEntry(ClanTourClanScore clan, int place) =>
        new(
            ClanScreen.GetEmblemSprite(clan.Emblem),
            $"{place + 1}. {Text.Escape(clan.Name)}",
            Localize("clan_tour_wins", clan.WinCount)
        )
        {
            OnClick = () => ClanInfoPopup.OpenClan(clan.ClanId),
        };

    static ListEntry CreateEntry(ClanTourPlayerScore player, int place)
    {
        string wins = Localize("clan_tour_wins", player.WinCount);
        string streak = Localize("clan_tour_row", player.MaxWinStreak);
        return new(
            Avatars.GetPicture(player.Avatar),
            $"{place + 1}. {Text.Escape(player.Name)}",
            $"{wins} · {streak} · {Text.Escape(player.ClanName)}"
        )
        {
            PlayerId = player.PlayerId,
        };
    }

    public void Open()
    {
        shownRanking = 0;
        ShowRanking();
        ShowOnTop();
    }

    void ShowRanking()
    {
        ListEntry[] entries = ClanTourScreen.Rankings is { } boards ? [.. Rankings[shownRanking].Rows(boards)] : [];
        RankingTitleText.Value = Localize(Rankings[shownRanking].Title);
        EmptyRankingText.Value = entries.Length == 0 ? Localize("clan_tour_nobody") : "";
        shownRows.Fill(RowContainer, entries);
    }

    /// <param name="step">1 or -1; wraps around.</param>
    public void SwitchRanking(int step)
    {
        SoundManager.PlayClick();
        shownRanking = (shownRanking + step + Rankings.Length) % Rankings.Length;
        RowContainer.ScrollToTop();
        ShowRanking();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}

/// <summary>Explains the tour and the rewards of its ranks.</summary>
public sealed class ClanTourRulesPopup : SingletonPopup<ClanTourRulesPopup>
{
    const int ShownPrizeCount = 3;

    /// <summary>The titles of the rankings, in the order of <see cref="ClanTourPrizeType"/>.</summary>
    static readonly string[] RankingTitles = ["clan_tour_clans", "clan_tour_users", "clan_tour_streaks"];

    public Text[] RankingNameTexts = [];
    public Text[] PrizeTexts = [];

    public void Open()
    {
        ClanTourPrizeType[] types = Enum.GetValues<ClanTourPrizeType>();
        for (int i = 0; i < types.Length; i++)
        {
            IEnumerable<int> prizes = ClanTourRules.GetPrizes(types[i]).Take(ShownPrizeCount);
            RankingNameTexts[i].Value = Localize(RankingTitles[i]);
            PrizeTexts[i].Value = string.Join(" · ", prizes.Select(static gold => FormatNumber(gold)));
        }
        ShowOnTop();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
