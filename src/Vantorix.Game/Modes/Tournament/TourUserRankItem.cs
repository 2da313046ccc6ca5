using System.Globalization;

namespace Vantorix.Game;

/// <summary>A place of a tournament, or of the list of all times.</summary>
public sealed class TourUserRankItem : Component
{
    public Image back = null!, flag = null!, medal = null!;
    public Text txtPlace = null!, nickName = null!, wave = null!, time = null!;
    public PrizeTag prize = null!;

    public void SetData(int place, TournamentUserScore player, bool isOwn)
    {
        Show(place, player.id, player.nickname, player.countryCode, isOwn);
        (wave.Value, time.Value) = (player.wave.ToString(CultureInfo.InvariantCulture), player.maTime);
        prize.Show(place > 0 ? TournamentHandler.Instance.PrizesOf(place).FirstOrDefault() : null);
    }

    public void SetData(int place, TournamentAllScore player, bool isOwn)
    {
        Show(place, player.userId, player.nickname, player.countryCode, isOwn);
        (wave.Value, time.Value) = ("", TournamentManager.Number(player.score));
        prize.Show(null);
    }

    void Show(int place, string id, string name, string country, bool isOwn)
    {
        back.Sprite = Sprite.Load(isOwn ? "ui/panel-card-selected" : "ui/panel-card");
        medal.GameObject.SetActive(place is > 0 and <= 3);
        if (place is > 0 and <= 3)
            medal.Sprite = Sprite.Load("icons/rank-" + place);
        txtPlace.Value = place is > 0 and <= 3 ? "" : place == 0 ? "–" : place.ToString(CultureInfo.InvariantCulture);
        FlagManager.Show(flag, country);
        this.LeadsTo(id);
        nickName.Value = Text.Escape(name);
    }
}

/// <summary>Points of all tournaments together.</summary>
public sealed class UITourLeaderboard : SingletonPopup<UITourLeaderboard>
{
    public TourUserRankItem[] listRankItem = [];
    public Text myRank = null!, myScore = null!;
    public GameObject loader = null!;
    public Button btnClose = null!;

    public void Show()
    {
        btnClose.OnClick.Set(Hide);
        myScore.Value = TournamentManager.Number(TournamentHandler.Points);
        myRank.Value = "–";
        foreach (TourUserRankItem row in listRankItem)
            row.GameObject.SetActive(false);
        loader.SetActive(true);
        Show(null, true, null);
        QuesselRequestBehaviour.ReadTopAllTournament.ReadTopAll(reply =>
        {
            if (this.IsAlive())
                OnReceivedData(reply?.records ?? [], reply?.rank ?? "");
        });
    }

    void OnReceivedData(List<TournamentAllScore> records, string rank)
    {
        loader.SetActive(false);
        myRank.Value = rank == "" ? "–" : rank;
        for (int i = 0; i < Math.Min(records.Count, listRankItem.Length); i++)
        {
            listRankItem[i].GameObject.SetActive(true);
            listRankItem[i].SetData(i + 1, records[i], rank == (i + 1).ToString(CultureInfo.InvariantCulture));
        }
    }
}
