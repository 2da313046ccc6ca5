namespace Vantorix.Game;

/// <summary>The result of a clan battle: the winner, all fights, and the rewards.</summary>
public sealed class ClanBattleResultPopup : SingletonPopup<ClanBattleResultPopup>
{
    public ClanScoreView ScoreView = null!;
    public Text TitleText = null!;
    public Text PrizeNoteText = null!;
    public PrizeTag[] PrizeTags = [];
    public GameObject FightContainer = null!;

    readonly List<ClanFightRow> fightRows = [];

    /// <summary>Returns a text key.</summary>
    public static string TitleKeyOf(ClanBattleInfo battle) =>
        battle.Wins.CompareTo(battle.OpponentWins) switch
        {
            > 0 => "clan_war_won",
            0 => "clan_war_drawn",
            _ => "clan_war_lost",
        };

    static string SoundOf(ClanBattleInfo battle) =>
        battle.Wins.CompareTo(battle.OpponentWins) switch
        {
            > 0 => "match-lead",
            0 => "match-full",
            _ => "match-behind",
        };

    /// <param name="hasFought">
    /// Whether the player has fought; others get no reward. Null for an old battle, whose rewards are not shown.
    /// </param>
    public void Show(ClanBattleInfo battle, bool? hasFought)
    {
        ScoreView.Show(battle);
        TitleText.Key = TitleKeyOf(battle);
        (int gold, int clanGold, _) = ClanBattleRules.PrizesFor(battle.Wins, battle.OpponentWins);
        PrizeTags[0].Show(hasFought == true ? new(RewardType.GOLD, gold) : null);
        PrizeTags[1].Show(hasFought == true ? new(RewardType.CLAN_GOLD, clanGold) : null);
        PrizeNoteText.Value = hasFought switch
        {
            true => Localize("clan_war_prize"),
            false => Localize("clan_war_watched"),
            null => "",
        };
        ShowOnTop();
        if (hasFought != null)
            SoundManager.Instance.PlayInterfaceSound(SoundOf(battle), isOneShot: true);
        GameRequests.SendClanRequest(
            new ReadClanBattleFightsRequest { BattleId = battle.Id },
            answer =>
            {
                if (this.IsAlive())
                    fightRows.Fill(
                        FightContainer,
                        "UI/ClanFight",
                        answer.Fights,
                        static (row, fight, _) => row.Show(fight)
                    );
            }
        );
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
