/*
 * Shows one ranking at a time from ClanTourScreen.Leaderboards and sends no requests of its own.
 * Open starts at the first ranking and SwitchRanking moves to a neighbour; both end in
 * ShowRanking, which rebuilds the rows. The boards are read only then, so newer ones from the
 * screen's polling appear at the next switch or opening.
 */
namespace Vantorix.Game;

/// <summary>The four rankings of a tour. The player switches between them with two buttons.</summary>
public sealed class ClanTourRankingsPopup : SingletonPopup<ClanTourRankingsPopup>
{
    /// <summary>
    /// Keeps each title beside the source of its rows. Select passes each entry's index as its
    /// place, and the entry's type picks the matching CreateEntry.
    /// </summary>
    static readonly (
        string Title,
        Func<ReadClanTourLeaderboardsResponse, IEnumerable<ListEntry>> CreateRows
    )[] Rankings =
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

    /// <summary>Index of the shown ranking in <see cref="Rankings"/>.</summary>
    int rankingIndex;

    /// <summary>
    /// The place counts from 0, so the first clan gets "1." before its name. ClanTourScreen uses
    /// this method too, for its short list.
    /// </summary>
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
        string streak = Localize("clan_tour_streak", player.MaxWinStreak);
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
        rankingIndex = 0;
        ShowRanking();
        ShowOnTop();
    }

    void ShowRanking()
    {
        // Without an answer from the server the list is empty, which shows the same text as a
        // ranking without entries.
        ListEntry[] entries = ClanTourScreen.Leaderboards is { } boards
            ? [.. Rankings[rankingIndex].CreateRows(boards)]
            : [];
        RankingTitleText.Value = Localize(Rankings[rankingIndex].Title);
        EmptyRankingText.Value = entries.Length == 0 ? Localize("clan_tour_nobody") : "";
        shownRows.Fill(RowContainer, entries);
    }

    /// <param name="step">1 or -1; wraps around.</param>
    public void SwitchRanking(int step)
    {
        SoundManager.PlayClick();
        // Adding the length keeps the index from going negative, as % keeps the sign in C#. With
        // four rankings, -1 from index 0 gives 3 % 4 = 3, and 1 from index 3 gives 8 % 4 = 0.
        rankingIndex = (rankingIndex + step + Rankings.Length) % Rankings.Length;
        RowContainer.ScrollToTop();
        ShowRanking();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
