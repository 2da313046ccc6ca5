namespace Vantorix.Game;

/// <summary>The four rankings of a tour, one at a time.</summary>
public sealed class ClanTourRankingsPopup : SingletonPopup<ClanTourRankingsPopup>
{
    static readonly (string Title, Func<ReadTopClanTourResponse, IEnumerable<ClanEntry>> Rows)[] Rankings =
    [
        ("clan_tour_clans", static boards => boards.TopClans.Select(EntryOf)),
        ("clan_tour_members", static boards => boards.TopMembers.Select(EntryOf)),
        ("clan_tour_users", static boards => boards.TopPlayers.Select(EntryOf)),
        ("clan_tour_streaks", static boards => boards.TopWinStreaks.Select(EntryOf)),
    ];

    public Text RankingTitleText = null!;
    public Text EmptyRankingText = null!;
    public GameObject RowContainer = null!;

    readonly List<ClanRow> shownRows = [];
    int shownRanking;

    public static ClanEntry EntryOf(ClanTourClanScore clan, int place) =>
        new(
            ClanScreen.EmblemSprite(clan.Emblem),
            $"{place + 1}. {Text.Escape(clan.Name)}",
            Localize("clan_tour_wins", clan.WinCount)
        )
        {
            OnClick = () => ClanInfoPopup.OpenClan(clan.ClanId),
        };

    static ClanEntry EntryOf(ClanTourPlayerScore user, int place)
    {
        string wins = Localize("clan_tour_wins", user.WinCount);
        string streak = Localize("clan_tour_row", user.MaxWinStreak);
        return new(
            Avatars.PictureOf(user.Avatar),
            $"{place + 1}. {Text.Escape(user.Name)}",
            $"{wins} · {streak} · {Text.Escape(user.ClanName)}"
        )
        {
            PlayerId = user.UserId,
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
        ClanEntry[] entries = ClanTourScreen.Rankings is { } boards ? [.. Rankings[shownRanking].Rows(boards)] : [];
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
    public Text[] RankingNameTexts = [];
    public Text[] PrizeTexts = [];

    public void Open()
    {
        ClanTourPrizeType[] types = Enum.GetValues<ClanTourPrizeType>();
        string[] names = ["clan_tour_clans", "clan_tour_users", "clan_tour_streaks"];
        for (int i = 0; i < types.Length; i++)
        {
            RankingNameTexts[i].Value = Localize(names[i]);
            PrizeTexts[i].Value = string.Join(
                " · ",
                ClanTourRules.PrizesOf(types[i]).Take(3).Select(static gold => Number(gold))
            );
        }
        ShowOnTop();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
