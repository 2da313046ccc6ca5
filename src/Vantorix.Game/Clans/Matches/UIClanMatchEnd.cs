namespace Vantorix.Game;

/// <summary>The hour is over: who has won, who has flown, and what it brings.</summary>
public sealed class UIClanMatchEnd : SingletonPopup<UIClanMatchEnd>
{
    public ClanScoreView score = null!;
    public Text txtTitle = null!, txtPrize = null!;
    public PrizeTag[] prizes = [];
    public GameObject rows = null!;

    readonly List<UiHistoryClanPvP> fights = [];

    /// <param name="hasFlown">Who has only looked on gets nothing.</param>
    public void Show(ClanPvPMatch match, bool hasFlown)
    {
        score.Show(match);
        txtTitle.Key = match.wins > match.opWins ? "clan_war_won" : match.wins == match.opWins ? "clan_war_drawn" : "clan_war_lost";
        (int gold, int clanGold, _) = ClanMatchRules.PrizeOf(match.wins, match.opWins);
        prizes[0].Show(hasFlown ? new(TypeRewardAll.GOLD, gold) : null);
        prizes[1].Show(hasFlown ? new(TypeRewardAll.CLAN_GOLD, clanGold) : null);
        txtPrize.Value = Say(hasFlown ? "clan_war_prize" : "clan_war_watched");
        Show(null, true, null);
        QuesselRequestBehaviour.AskClan(new ReadClanPvPHistoryRequest { matchId = match.matchId }, answer =>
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
