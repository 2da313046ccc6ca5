namespace Vantorix.Game;

/// <summary>The result of a clan battle: the winner, all fights, and the rewards.</summary>
public sealed class UIClanMatchEnd : SingletonPopup<UIClanMatchEnd>
{
    public ClanScoreView score = null!;
    public Text txtTitle = null!;
    public Text txtPrize = null!;
    public PrizeTag[] prizes = [];
    public GameObject rows = null!;

    readonly List<UiHistoryClanPvP> fights = [];

    public static string TitleOf(ClanPvPMatch match) =>
        match.wins > match.opWins ? "clan_war_won"
        : match.wins == match.opWins ? "clan_war_drawn"
        : "clan_war_lost";

    /// <param name="hasFlown">
    /// Whether the player has fought; others get no reward. Null for an old battle, whose rewards are not shown.
    /// </param>
    public void Show(ClanPvPMatch match, bool? hasFlown)
    {
        score.Show(match);
        txtTitle.Key = TitleOf(match);
        (int gold, int clanGold, _) = ClanMatchRules.PrizeOf(match.wins, match.opWins);
        prizes[0].Show(hasFlown == true ? new(TypeRewardAll.GOLD, gold) : null);
        prizes[1].Show(hasFlown == true ? new(TypeRewardAll.CLAN_GOLD, clanGold) : null);
        txtPrize.Value = hasFlown is { } own ? Localize(own ? "clan_war_prize" : "clan_war_watched") : "";
        Show(null, true, null);
        if (hasFlown != null)
            SoundManager.Instance.PlaySoundUI(
                match.wins > match.opWins ? "match-lead"
                    : match.wins < match.opWins ? "match-behind"
                    : "match-full",
                isOneShot: true
            );
        GameRequests.SendClanRequest(
            new ReadClanPvPHistoryRequest { matchId = match.matchId },
            answer =>
            {
                if (this.IsAlive())
                    fights.Fill(rows, "UI/ClanFight", answer.records, static (row, fight, _) => row.Show(fight));
            }
        );
    }

    public void ClickClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
