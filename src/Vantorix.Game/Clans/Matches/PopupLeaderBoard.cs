/*
 * Shows the results of the clan tour in one popup and explains its prizes in another. In the
 * first, Open and NextLeaderBoard choose an index into Boards, and Fill turns the matching list of
 * ClanTourManager.Boards into rows. The second has no state of its own: its Open writes a title
 * and the top prizes for each prize type into text fields that must already exist.
 */
namespace Vantorix.Game;

/// <summary>The four rankings of a tour, one at a time.</summary>
public sealed class PopupLeaderBoard : SingletonPopup<PopupLeaderBoard>
{
    /// <summary>
    /// Pairs a title with the function that builds its rows. Select passes the position in the list
    /// as the place, and the record type picks the overload of EntryOf. Paging follows the length
    /// of this array.
    /// </summary>
    static readonly (string Title, Func<ReadTopClanTourResponse, IEnumerable<ClanEntry>> Rows)[] Boards =
    [
        ("clan_tour_clans", static boards => boards.topClan.Select(EntryOf)),
        ("clan_tour_members", static boards => boards.topMember.Select(EntryOf)),
        ("clan_tour_users", static boards => boards.topUser.Select(EntryOf)),
        ("clan_tour_streaks", static boards => boards.topWinStreak.Select(EntryOf)),
    ];

    public Text txtBoard = null!;
    public Text txtNobody = null!;
    public GameObject rows = null!;

    readonly List<ClanRow> shown = [];
    int board;

    /// <summary>
    /// The place counts from 0, so the first clan is shown as "1.".
    /// </summary>
    public static ClanEntry EntryOf(ClanTourRecord clan, int place) =>
        new(
            ClanHomeManager.Emblem(clan.avatar),
            $"{place + 1}. {Text.Escape(clan.name)}",
            Localize("clan_tour_wins", clan.winCount)
        )
        {
            Open = () => UIClanInfo.Visit(clan.clanId),
        };

    static ClanEntry EntryOf(ClanTourRecordUser user, int place)
    {
        string wins = Localize("clan_tour_wins", user.winCount);
        string streak = Localize("clan_tour_row", user.maxWinStreak);
        return new(
            Avatars.Picture(user.avaOff),
            $"{place + 1}. {Text.Escape(user.name)}",
            $"{wins} · {streak} · {Text.Escape(user.clanName)}"
        )
        {
            Player = user.userId,
        };
    }

    public void Open()
    {
        // Each opening starts with the first board, filled before the popup appears so that no
        // earlier rows show.
        board = 0;
        Fill();
        ShowOnTop();
    }

    void Fill()
    {
        // Boards that are still missing give an empty list, which shows the same text as a ranking
        // without entries.
        ClanEntry[] entries = ClanTourManager.Boards is { } boards ? [.. Boards[board].Rows(boards)] : [];
        txtBoard.Value = Localize(Boards[board].Title);
        txtNobody.Value = entries.Length == 0 ? Localize("clan_tour_nobody") : "";
        shown.Fill(rows, entries);
    }

    /// <param name="step">1 or -1; wraps around.</param>
    public void NextLeaderBoard(int step)
    {
        SoundManager.PlayClick();
        // Adding the length keeps the index from going negative, since % keeps the sign in C#:
        // from board 0, step -1 gives (0 - 1 + 4) % 4 = 3.
        board = (board + step + Boards.Length) % Boards.Length;
        rows.ScrollToTop();
        Fill();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}

/// <summary>Explains the tour and the rewards of its ranks.</summary>
public sealed class PopupDetailClanTour : SingletonPopup<PopupDetailClanTour>
{
    /// <summary>
    /// Runs parallel to prizes: both need at least one text for each ClanTourPrizeType, or Open
    /// fails with an index out of range.
    /// </summary>
    public Text[] boards = [];
    public Text[] prizes = [];

    public void Open()
    {
        ClanTourPrizeType[] types = Enum.GetValues<ClanTourPrizeType>();
        // Must follow the order of the enum's values, because the index links them. A new prize
        // type needs a title here.
        string[] names = ["clan_tour_clans", "clan_tour_users", "clan_tour_streaks"];
        for (int i = 0; i < types.Length; i++)
        {
            boards[i].Value = Localize(names[i]);
            // Lists at most the first three amounts of the prize type.
            prizes[i].Value = string.Join(
                " · ",
                ClanTourRules.Of(types[i]).Take(3).Select(static gold => Number(gold))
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
