/*
 * Shows an all-time ranking in a popup, for tournaments or for the endless mode. Show and
 * ShowEndless pick the title, the player's own points and the server request, and pass them to the
 * private Show. That clears the popup, opens it and sends the request, and OnReceivedData fills
 * the rows when the reply comes. The player's own row is drawn twice: at once with place 0, and
 * again with the place from the reply.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>All-time ranking by points, from tournaments or from the endless mode.</summary>
public sealed class UITourLeaderboard : SingletonPopup<UITourLeaderboard>
{
    public TourUserRankItem[] listRankItem = [];
    public TourUserRankItem me = null!;
    public Text title = null!;
    public Text txtNotice = null!;
    public GameObject loader = null!;
    public Button btnClose = null!;

    /// <summary>
    /// Kept from Show until the reply, because ShowOwn needs it both times.
    /// </summary>
    int own;

    public void Show() =>
        Show(
            "tour_all_times",
            TournamentHandler.Points,
            answer => GameRequests.ReadTopAllTournament.ReadTopAll(reply => answer(reply?.records, reply?.rank ?? ""))
        );

    public void ShowEndless() =>
        Show(
            "title_endless",
            EndlessLevelGenerator.Points,
            answer =>
                GameRequests.ReadTopEndless.Read(
                    EndlessLevelGenerator.Points,
                    reply => answer(reply?.records, reply?.rank ?? "")
                )
        );

    void Show(string titleKey, int own, Action<Action<List<TournamentAllScore>?, string>> read)
    {
        btnClose.OnClick.Set(Hide);
        title.Key = titleKey;
        txtNotice.Value = "";
        this.own = own;
        ShowOwn(0);
        foreach (TourUserRankItem row in listRankItem)
            row.GameObject.SetActive(false);
        loader.SetActive(true);
        ShowOnTop();
        read(
            (records, rank) =>
            {
                // The reply can come after the popup is gone, and then there are no rows left to
                // fill.
                if (this.IsAlive())
                    OnReceivedData(records, rank);
            }
        );
    }

    void OnReceivedData(List<TournamentAllScore>? records, string rank)
    {
        loader.SetActive(false);
        if (records == null)
            txtNotice.Key = "msg_check_internet";
        // An empty or unreadable rank leaves place at 0. Rows count from 1, so none is then marked
        // as the player's.
        _ = int.TryParse(rank, CultureInfo.InvariantCulture, out int place);
        ShowOwn(place);
        // Stops at the shorter of the two lists. Rows without a record stay hidden, as Show left
        // them.
        for (int i = 0; i < Math.Min(records?.Count ?? 0, listRankItem.Length); i++)
        {
            listRankItem[i].GameObject.SetActive(true);
            listRankItem[i].SetData(i + 1, records![i], place == i + 1);
        }
    }

    void ShowOwn(int place) =>
        me.SetData(
            place,
            new TournamentAllScore
            {
                userId = GAMESTATE.user_id,
                nickname = TournamentHandler.MyName,
                countryCode = GAMESTATE.Us.idCountry ?? "",
                ava = Avatars.Own,
                score = own,
            },
            isOwn: true
        );
}
