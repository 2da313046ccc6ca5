/*
 * Shows how a clan battle ended and plays the sound that fits. Show fills the score, title and
 * prizes at once from the match it is given and opens the popup, then requests the single fights,
 * whose rows appear when the answer comes. Title and sound both follow from comparing the clan's
 * wins with the other clan's, so 3 against 2 is a win and 2 against 2 a draw.
 */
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

    /// <summary>Returns a text key.</summary>
    public static string TitleOf(ClanPvPMatch match) =>
        match.wins.CompareTo(match.opWins) switch
        {
            > 0 => "clan_war_won",
            0 => "clan_war_drawn",
            _ => "clan_war_lost",
        };

    static string SoundOf(ClanPvPMatch match) =>
        match.wins.CompareTo(match.opWins) switch
        {
            > 0 => "match-lead",
            0 => "match-full",
            _ => "match-behind",
        };

    /// <param name="hasFought">
    /// Whether the player has fought; others get no reward. Null for an old battle, whose rewards are not shown.
    /// </param>
    public void Show(ClanPvPMatch match, bool? hasFought)
    {
        score.Show(match);
        txtTitle.Key = TitleOf(match);
        (int gold, int clanGold, _) = ClanMatchRules.PrizeOf(match.wins, match.opWins);
        // The first tag is for gold and the second for clan gold, so the array needs two entries
        // in this order. Comparing with true sends null to the tags both for watchers and for old
        // battles.
        prizes[0].Show(hasFought == true ? new(TypeRewardAll.GOLD, gold) : null);
        prizes[1].Show(hasFought == true ? new(TypeRewardAll.CLAN_GOLD, clanGold) : null);
        txtPrize.Value = hasFought switch
        {
            true => Localize("clan_war_prize"),
            false => Localize("clan_war_watched"),
            null => "",
        };
        ShowOnTop();
        if (hasFought != null)
            SoundManager.Instance.PlaySoundUI(SoundOf(match), isOneShot: true);
        GameRequests.SendClanRequest(
            new ReadClanPvPHistoryRequest { matchId = match.matchId },
            answer =>
            {
                // The answer comes later, when the popup may be gone, so its rows are filled only
                // while it is alive.
                if (this.IsAlive())
                    fights.Fill(rows, "UI/ClanFight", answer.records, static (row, fight, _) => row.Show(fight));
            }
        );
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
