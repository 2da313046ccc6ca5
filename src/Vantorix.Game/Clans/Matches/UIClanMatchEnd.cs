namespace Vantorix.Game;

/// <summary>The hour is over: who has won, who has flown, and what it brings.</summary>
public sealed class UIClanMatchEnd : SingletonPopup<UIClanMatchEnd>
{
    public ClanScoreView score = null!;
    public Text txtTitle = null!, txtPrize = null!;
    public PrizeTag[] prizes = [];
    public GameObject rows = null!;

    readonly List<UiHistoryClanPvP> fights = [];

    public static string TitleOf(ClanPvPMatch match) => match.wins > match.opWins ? "clan_war_won" : match.wins == match.opWins ? "clan_war_drawn" : "clan_war_lost";

    /// <param name="hasFlown">Who has only looked on gets nothing. None for a battle that is long over: its prizes are no news.</param>
    public void Show(ClanPvPMatch match, bool? hasFlown)
    {
        score.Show(match);
        txtTitle.Key = TitleOf(match);
        (int gold, int clanGold, _) = ClanMatchRules.PrizeOf(match.wins, match.opWins);
        prizes[0].Show(hasFlown == true ? new(TypeRewardAll.GOLD, gold) : null);
        prizes[1].Show(hasFlown == true ? new(TypeRewardAll.CLAN_GOLD, clanGold) : null);
        txtPrize.Value = hasFlown is { } own ? Say(own ? "clan_war_prize" : "clan_war_watched") : "";
        Show(null, true, null);
        if (hasFlown != null)
            SoundManager.Instance.PlaySoundUI(match.wins > match.opWins ? "match-lead" : match.wins < match.opWins ? "match-behind" : "match-full", isOneShot: true);
        GameRequests.AskClan(new ReadClanPvPHistoryRequest { matchId = match.matchId }, answer =>
        {
            if (this.IsAlive())
                fights.Fill(rows, "UI/ClanFight", answer.records, static (row, fight, _) => row.Show(fight));
        });
    }

    public void ClickClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
