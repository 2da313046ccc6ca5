namespace Vantorix.Game;

/// <summary>Explains the tour and the rewards of its ranks.</summary>
public sealed class ClanTourRulesPopup : SingletonPopup<ClanTourRulesPopup>
{
    const int ShownPrizeCount = 3;

    /// <summary>
    /// The titles of the rankings with prizes, in the order of <see cref="ClanTourBoard"/>. The ranking of the
    /// player's own clan has none.
    /// </summary>
    static readonly string[] RankingTitles = ["clan_tour_clans", "clan_tour_users", "clan_tour_streaks"];

    public Text[] RankingNameTexts = [];
    public Text[] PrizeTexts = [];

    public void Open()
    {
        ClanTourBoard[] types = Enum.GetValues<ClanTourBoard>();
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
